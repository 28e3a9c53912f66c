import { StyleSheet, View } from "react-native";

import { convertSize } from "../../../core/device";
import { useTranslation } from "../../../core/language/translation";
import { Modal } from "../../../platform/modal";
import { Button } from "../../../ui/buttons/Button";
import {
  StyledContainer,
  StyledModalContent,
  StyledModalContentText,
  StyledModalHeader,
  StyledModalHeaderTitleText,
  StyledOverlay,
} from "../../../ui/sheets/confirmationParts";

interface ConfirmCancelModalProps {
  show: boolean;
  onSubmitClose: () => void;
  onReopenChangesModal: () => void;
}

export function ConfirmCancelModal(props: ConfirmCancelModalProps) {
  const { show, onSubmitClose, onReopenChangesModal } = props;
  const { t } = useTranslation();
  return (
    <Modal transparent animationType="fade" visible={show}>
      <StyledOverlay>
        <StyledContainer>
          <StyledModalHeader>
            <StyledModalHeaderTitleText>{t("Confirmation")}</StyledModalHeaderTitleText>
          </StyledModalHeader>
          <StyledModalContent>
            <StyledModalContentText>
              {t("Are you sure to proceed without saving?")}
            </StyledModalContentText>
          </StyledModalContent>
          <View style={styles.actions}>
            <Button onPress={() => onSubmitClose()}>{t("CONFIRM")}</Button>
            <Button variant="border" onPress={() => onReopenChangesModal()}>
              {t("CANCEL")}
            </Button>
          </View>
        </StyledContainer>
      </StyledOverlay>
    </Modal>
  );
}

const styles = StyleSheet.create({
  actions: { alignSelf: "stretch", rowGap: convertSize(10), padding: convertSize(16) },
});
