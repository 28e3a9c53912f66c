import { useState } from "react";
import { StyleSheet } from "react-native";

import { t } from "../../core/language/translation";
import { Modal } from "../../platform/modal";
import { AlertManager } from "../alert";
import { Button } from "../buttons/Button";
import { Loader } from "../loading/Loader";
import { CustomModal } from "../modals/CustomModal";
import {
  StyledContainer,
  StyledModalContent,
  StyledModalContentText,
  StyledModalHeader,
  StyledModalHeaderTitleText,
  StyledOverlay,
} from "../sheets/confirmationParts";
import { EBottomSheetType, ModalBottomSheet } from "../sheets/ModalBottomSheet";
import { AndroidText } from "../text/AndroidText";
import { Row, Section } from "./Section";

type Overlay = EBottomSheetType | "minimal" | "modal" | "confirmation" | "loader";

export function Overlays() {
  const [open, setOpen] = useState<Overlay>();
  const close = () => setOpen(undefined);
  const longText = t("Please contact your account manager for more information");
  const alert = (type: "success" | "error" | "info", absoluteAlert: boolean) =>
    AlertManager().alert({ type, absoluteAlert, title: t("Order Details"), message: longText });

  const openers: [string, () => void][] = [
    ["Sheet", () => setOpen(EBottomSheetType.DEFAULT)],
    ["Confirmation sheet", () => setOpen(EBottomSheetType.CONFIRMATION)],
    ["Minimal sheet", () => setOpen("minimal")],
    ["Window", () => setOpen("modal")],
    ["Confirmation", () => setOpen("confirmation")],
    [
      "Loader",
      () => {
        setOpen("loader");
        setTimeout(close, 1000);
      },
    ],
    ["Toast", () => alert("success", true)],
    ["Error toast", () => alert("error", true)],
    ["Dialog", () => alert("info", false)],
  ];

  return (
    <Section name="Overlays">
      <Row>
        {openers.map(([name, onPress]) => (
          <Button key={name} variant="light" height={44} onPress={onPress}>
            {name}
          </Button>
        ))}
      </Row>
      <ModalBottomSheet
        title={t("Order Details")}
        visible={open === EBottomSheetType.DEFAULT}
        onClose={close}
      >
        <AndroidText style={styles.text}>{longText}</AndroidText>
      </ModalBottomSheet>
      <ModalBottomSheet
        type={EBottomSheetType.CONFIRMATION}
        title={t("Select start date")}
        visible={open === EBottomSheetType.CONFIRMATION}
        onClose={close}
      >
        {Array.from({ length: 40 }, (_, line) => (
          <AndroidText key={line} style={styles.text}>
            {longText}
          </AndroidText>
        ))}
      </ModalBottomSheet>
      <ModalBottomSheet minimal visible={open === "minimal"} onClose={close}>
        <AndroidText style={styles.text}>{longText}</AndroidText>
      </ModalBottomSheet>
      <CustomModal title={t("Select Country")} visible={open === "modal"} onClose={close}>
        <AndroidText style={styles.text}>{longText}</AndroidText>
      </CustomModal>
      <Loader modal visible={open === "loader"} />
      <Modal transparent animationType="fade" visible={open === "confirmation"}>
        <StyledOverlay>
          <StyledContainer>
            <StyledModalHeader>
              <StyledModalHeaderTitleText>{t("Close Order")}</StyledModalHeaderTitleText>
            </StyledModalHeader>
            <StyledModalContent>
              <StyledModalContentText>{longText}</StyledModalContentText>
            </StyledModalContent>
            <Row>
              <Button height={40} variant="light" onPress={close}>
                {t("CANCEL")}
              </Button>
              <Button height={40} onPress={close}>
                {t("CONFIRM")}
              </Button>
            </Row>
          </StyledContainer>
        </StyledOverlay>
      </Modal>
    </Section>
  );
}

const styles = StyleSheet.create({ text: { padding: 16 } });
