import { zodResolver } from "@hookform/resolvers/zod";
import { fireEvent, render, screen, waitFor } from "@testing-library/react";
import { Controller, useForm } from "react-hook-form";
import { z } from "zod";

import { Button } from "../buttons/Button";
import { TextInput } from "./TextInput";
import { ValidationError } from "./ValidationError";

const schema = z.object({ email: z.email("That isn't an address") });

function Form({ onSend }: { onSend: (values: z.infer<typeof schema>) => void }) {
  const { control, handleSubmit } = useForm({
    resolver: zodResolver(schema),
    mode: "onBlur",
    defaultValues: { email: "" },
  });
  return (
    <>
      <Controller
        control={control}
        name="email"
        render={({ field: { onChange, ...field }, fieldState: { error } }) => (
          <>
            <TextInput {...field} label="Email" onChangeText={onChange} />
            <ValidationError showValidation={error !== undefined} message={error?.message} />
          </>
        )}
      />
      <Button onPress={() => void handleSubmit(onSend)()}>Send</Button>
    </>
  );
}

test("a schema judges a field when it's left and the form when it's sent", async () => {
  const onSend = jest.fn();
  render(<Form onSend={(values) => onSend(values)} />);
  const field = screen.getByRole("textbox", { name: "Email" });

  fireEvent.change(field, { target: { value: "trader@" } });
  fireEvent.blur(field);
  expect((await screen.findByRole("alert")).textContent).toContain("That isn't an address");
  fireEvent.click(screen.getByRole("button", { name: "Send" }));

  fireEvent.change(field, { target: { value: "trader@example.com" } });
  fireEvent.click(screen.getByRole("button", { name: "Send" }));
  await waitFor(() => expect(onSend).toHaveBeenCalled());
  expect(onSend.mock.calls).toEqual([[{ email: "trader@example.com" }]]);
});
