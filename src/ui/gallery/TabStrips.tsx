import { useState } from "react";

import { t } from "../../core/language/translation";
import { CustomTooltips } from "../modals/CustomTooltips";
import { Tabs } from "../tabs/Tabs";
import { Section } from "./Section";

export function TabStrips() {
  const [tab, setTab] = useState("open");
  const options = [
    { value: "open", label: t("Open Positions") },
    { value: "pending", label: t("Pending Orders") },
    { value: "history", label: t("Order Details") },
    { value: "specification", label: t("Specification") },
  ];
  const tooltips = [
    {
      title: t("Open Positions"),
      descriptions: [t("We will get back to you within 3 working days")],
    },
    { title: t("Pending Orders"), descriptions: [t("Help is on the way!")] },
  ];
  return (
    <Section name="Tabs">
      <Tabs options={options} value={tab} onChange={setTab} />
      <Tabs borderBottom size="small" options={options} value={tab} onChange={setTab} />
      <Tabs
        borderBottom
        size="xsmall"
        options={options}
        value={tab}
        suffix={<CustomTooltips size={20} tooltips={tooltips} />}
        onChange={setTab}
      />
      <Tabs options={options.slice(0, 2)} value={tab} onChange={setTab} />
    </Section>
  );
}
