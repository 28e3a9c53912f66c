import { useEffect, useState } from "react";

import { t } from "../../core/language/translation";

const SECOND = 1000;
const MINUTE = 60 * SECOND;

/** Whole minutes and seconds until then; a lock of hours shows all of its minutes. */
export const timeLeft = (target: number, now: number) => {
  const left = Math.max(0, target - now);
  return { minutes: Math.floor(left / MINUTE), seconds: Math.floor((left % MINUTE) / SECOND) };
};

/** For one target: another one needs a component of its own. */
export function useCountdown(target: number) {
  const [now, setNow] = useState(Date.now);
  const isOver = target <= now;

  useEffect(() => {
    if (isOver) return;
    const tick = setInterval(() => setNow(Date.now()), SECOND);
    return () => clearInterval(tick);
  }, [isOver]);

  return timeLeft(target, now);
}

export const loginAttemptText = ({ minutes, seconds }: { minutes: number; seconds: number }) =>
  t("Too many failed login attempts. Please try again in {{minutes}} {{seconds}}.", {
    minutes:
      minutes < 2
        ? t("{{period}} minute", { period: minutes })
        : t("{{period}} minutes", { period: minutes }),
    seconds:
      seconds < 2
        ? t("{{period}} second", { period: seconds })
        : t("{{period}} seconds", { period: seconds }),
  });
