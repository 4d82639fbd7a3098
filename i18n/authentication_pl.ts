<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="pl">
<context>
    <name>AccountMigrationFailures</name>
    <message>
        <source>Your QV account has already been successfully migrated to Orvo. Please log in to the app again</source>
        <translation>Twoje konto QV zostało już pomyślnie przeniesione do Orvo. Prosimy o ponowne zalogowanie się do aplikacji</translation>
    </message>
    <message>
        <source>An authorization error occurred. To continue with the migration, please log in again and start the process anew. We apologize for the inconvenience.</source>
        <translation>Wystąpił błąd autoryzacji. Aby kontynuować migrację, prosimy zalogować się ponownie i rozpocząć proces od nowa. Przepraszamy za niedogodności.</translation>
    </message>
    <message>
        <source>Unable to accept the invitation due to the account limit reached in the selected organization. Please contact the inviting person for further information</source>
        <translation>Nie można przyjąć zaproszenia z uwagi na limit kont w wybranej organizacji. Prosimy o kontakt z osobą zapraszającą w celu uzyskania dalszych informacji</translation>
    </message>
    <message>
        <source>Before migrating your account, required information such as name, email, and phone number must be completed. Ensure the email and phone number are verified. This information must be completed in your current QV account before starting the migration process to Orvo.</source>
        <translation>Przed migracją Twojego konta należy uzupełnić wymagane dane, takie jak imię, email i numer telefonu. Upewnij się, że email i numer telefonu są zweryfikowane. Te informacje muszą być uzupełnione w Twoim obecnym koncie QV przed rozpoczęciem procesu migracji do Orvo.</translation>
    </message>
</context>
<context>
    <name>AccountMigrationScreen</name>
    <message>
        <source>Account migration to Orvo</source>
        <translation>Migracja konta do Orvo</translation>
    </message>
    <message>
        <source>Accept an invitation from a company/organization if you were expecting it.

&lt;bold&gt;WARNING:&lt;/bold&gt; By accepting this invitation, your existing QV account will be linked to the selected company/organization, and your existing QV number will be placed within this organization&apos;s structure, and &lt;underline&gt;this action cannot be undone!&lt;/underline&gt; From this point, the company&apos;s/organization&apos;s Administrator will be able, among other things, to delete your QV account along with the chat archive, e.g., after the end of cooperation. The Administrator will also be able to label the account with your name and surname, but if you do not wish this, mark in the account settings to make only your nickname publicly visible.

Make sure you definitely want to transfer your QV account to this company/organization. If you have doubts, contact the organization and ask to create a separate Orvo account solely for cooperation with this entity.</source>
        <translation>Zaakceptuj zaproszenie od firmy/organizacji, jeżeli go oczekiwałeś.

&lt;bold&gt;UWAGA:&lt;/bold&gt; Po akceptacji tego zaproszenia nastąpi powiązanie Twojego dotychczasowego konta QV z wybraną firmą/organizacją oraz ulokowanie Twojego dotychczasowego numeru QV w strukturze tej organizacji i &lt;underline&gt;nie będzie możliwe cofnięcie tej akcji!&lt;/underline&gt; Od tej chwili Administrator firmy/organizacji będzie mógł m.in. usunąć Twoje konto QV wraz z archiwum rozmów np. po zakończeniu współpracy. Administrator będzie mógł również oznaczyć konto Twoim imieniem i nazwiskiem, ale jeżeli sobie tego nie życzysz, w ustawieniach konta zaznacz, aby publicznie był widoczny tylko Twój nick.

Upewnij się, że na pewno chcesz przenieść swoje konto QV do tej firmy/organizacji. Jeśli masz wątpliwości, skontaktuj się z organizacją i poproś o założenie oddzielnego konta Orvo tylko do współpracy z tym podmiotem.</translation>
    </message>
    <message>
        <source>Inviting person: %1</source>
        <translation>Osoba zapraszająca: %1</translation>
    </message>
</context>
<context>
    <name>BackToSignInLink</name>
    <message>
        <source>Back to Login</source>
        <translation>Wróć do logowania</translation>
    </message>
</context>
<context>
    <name>ChangePasswordAnswers</name>
    <message>
        <source>Cancel</source>
        <translation>Anuluj</translation>
    </message>
    <message>
        <source>Change password</source>
        <translation>Zmień hasło</translation>
    </message>
</context>
<context>
    <name>ChangePasswordDialog</name>
    <message>
        <source>Change password</source>
        <translation>Zmień hasło</translation>
    </message>
</context>
<context>
    <name>ChangePasswordForm</name>
    <message>
        <source>To change the password, enter the current password, then type a new one.</source>
        <translation>Aby zmienić hasło, podaj aktualne hasło, później wpisz nowe</translation>
    </message>
    <message>
        <source>Current password</source>
        <translation>Aktualne hasło</translation>
    </message>
    <message>
        <source>Create a new password for your account</source>
        <translation>Utwórz nowe hasło do swojego konta</translation>
    </message>
    <message>
        <source>It should consist of 8 characters, including numbers, letters, and a special character.</source>
        <translation>Powinno ono składać się z 8 znaków, w tym cyfr, liter i znaku specjalnego</translation>
    </message>
    <message>
        <source>New password</source>
        <translation>Nowe hasło</translation>
    </message>
    <message>
        <source>Repeat password</source>
        <translation>Powtórz hasło</translation>
    </message>
    <message>
        <source>Password has been changed</source>
        <translation>Hasło zostało zmienione</translation>
    </message>
</context>
<context>
    <name>ChangePasswordPage</name>
    <message>
        <source>Change password</source>
        <translation>Zmień hasło</translation>
    </message>
    <message>
        <source>Password</source>
        <translation>Hasło</translation>
    </message>
</context>
<context>
    <name>DeviceVerificationView</name>
    <message>
        <source>Additional verification is required.</source>
        <translation>Wymagana jest dodatkowa weryfikacja.</translation>
    </message>
    <message>
        <source>Enter the SMS code we just sent to your phone number below</source>
        <translation>Podaj poniżej kod SMS, który właśnie wysłaliśmy na Twój numer telefonu</translation>
    </message>
    <message>
        <source>Enter the code we just sent to your email address below.</source>
        <translation>Podaj poniżej kod, który właśnie przesłaliśmy na Twój adres e-mail.</translation>
    </message>
    <message>
        <source>Verification code</source>
        <translation>Kod weryfikacyjny</translation>
    </message>
</context>
<context>
    <name>ForgotPasswordCompactPage</name>
    <message>
        <source>Back to Login</source>
        <translation>Wróć do logowania</translation>
    </message>
</context>
<context>
    <name>PasswordFailures</name>
    <message>
        <source>Invalid data</source>
        <translation>Błędne dane</translation>
    </message>
    <message>
        <source>Incorrect current password. Please try again.</source>
        <translation>Błędne aktualne hasło. Proszę spróbować ponownie.</translation>
    </message>
    <message>
        <source>Failed to set a permanent password</source>
        <translation>Nie udało się ustawić stałego hasła</translation>
    </message>
    <message>
        <source>SMS code sending limit exceeded, try later</source>
        <translation>Wyczerpano limit wysłanych kodów sms, spróbuj później</translation>
    </message>
    <message>
        <source>Failed to reset password</source>
        <translation>Nie udało się zresetować hasła</translation>
    </message>
</context>
<context>
    <name>PasswordResetForm</name>
    <message>
        <source>Send Temporary Password</source>
        <translation>Wyślij hasło tymczasowe</translation>
    </message>
    <message>
        <source>Sent!</source>
        <translation>Wysłane!</translation>
    </message>
    <message>
        <source>Forgot your password?</source>
        <translation>Nie pamiętasz hasła?</translation>
    </message>
    <message>
        <source>If you are a registered Orvo user, a temporary login password has been sent via SMS to your phone number.</source>
        <translation>Jeśli jesteś zarejestrowanym użytkownikiem Orvo, tymczasowe hasło do logowania zostało przesłane SMS na Twój numer telefonu.</translation>
    </message>
    <message>
        <source>Provide your email and we will send a temporary password to the linked phone number.</source>
        <translation>Podaj swój e-mail, a prześlemy hasło tymczasowe na połączony numer telefonu.</translation>
    </message>
    <message>
        <source>Email</source>
        <translation>E-mail</translation>
    </message>
</context>
<context>
    <name>SetPasswordPage</name>
    <message>
        <source>Create a password for your account</source>
        <translation>Utwórz hasło do swojego konta</translation>
    </message>
    <message>
        <source>Create a new password for your account.</source>
        <translation>Utwórz nowe hasło do swojego konta.</translation>
    </message>
    <message>
        <source>Password should be at least 8 characters long (including at least two types from sets: letter, number, special characters)</source>
        <translation>Hasło powinno mieć minimum 8 znaków (w tym przynajmniej dwa typy ze zbioru: litera, cyfra, znaki specjalne)</translation>
    </message>
    <message>
        <source>Password</source>
        <translation>Hasło</translation>
    </message>
    <message>
        <source>Repeat Password</source>
        <translation>Powtórz hasło</translation>
    </message>
    <message>
        <source>Consents are required.</source>
        <translation>Konieczne jest wyrażenie zgód.</translation>
    </message>
    <message>
        <source>Save</source>
        <translation>Zapisz</translation>
    </message>
</context>
<context>
    <name>SignInErrors</name>
    <message>
        <source>The login data provided is incorrect.</source>
        <translation>Podane dane logowania są nieprawidłowe.</translation>
    </message>
    <message>
        <source>The temporary password has expired.</source>
        <translation>Tymczasowe hasło wygasło.</translation>
    </message>
    <message>
        <source>Your account has been banned.</source>
        <translation>Twoje konto zostało zablokowane.</translation>
    </message>
    <message>
        <source>Your account has been temporarily blocked.</source>
        <translation>Twoje konto zostało tymczasowo zablokowane.</translation>
    </message>
    <message>
        <source>Your account has been deleted.</source>
        <translation>Twoje konto zostało usunięte.</translation>
    </message>
    <message>
        <source>You are trying to log in to Orvo with QV Messenger user data. To use Orvo for companies and teams, create a separate Orvo account.</source>
        <translation>Próbujesz zalogować się do Orvo danymi użytkownika komunikatora QV. Aby korzystać z Orvo dla firm i zespołów, załóż osobne konto na Orvo.</translation>
    </message>
    <message>
        <source>Your QV account has been blocked due to the expiration of the Orvo subscription. Contact the Orvo administrator in your organization</source>
        <translation>Twoje konto QV zostało zablokowane z powodu wygaśnięcia subskrypcji Orvo. Skontaktuj się z administratorem Orvo w Twojej organizacji</translation>
    </message>
    <message>
        <source>The verification attempt limit for logging in on a new device has been reached. You may try again later. For questions, please contact us via email at &lt;underline&gt;%1&lt;/underline&gt;</source>
        <translation>Limit prób weryfikacji logowania na nowym urządzeniu został wykorzystany. Możesz spróbować później. W razie pytań prosimy o kontakt mailowy na adres &lt;underline&gt;%1&lt;/underline&gt;</translation>
    </message>
    <message>
        <source>Verification attempt limit reached, try again later</source>
        <translation>Osiągnięto limit prób weryfikacji, spróbuj ponownie później</translation>
    </message>
    <message>
        <source>Failed to resend the verification code</source>
        <translation>Nie udało się ponownie wysłać kodu weryfikacyjnego</translation>
    </message>
    <message>
        <source>The limit for sending messages with the verification code has been exhausted</source>
        <translation>Wyczerpano limit wysłanych wiadomości z kodem weryfikacyjnym</translation>
    </message>
    <message>
        <source>Sign in again to move your account into an organization.</source>
        <translation>Zaloguj się ponownie, aby przenieść swoje konto do organizacji.</translation>
    </message>
    <message>
        <source>Sign in again to confirm this device with a code.</source>
        <translation>Zaloguj się ponownie, aby potwierdzić to urządzenie kodem.</translation>
    </message>
    <message>
        <source>Sign in again to choose a new password.</source>
        <translation>Zaloguj się ponownie, aby ustawić nowe hasło.</translation>
    </message>
    <message>
        <source>Sign in again to accept the terms of use.</source>
        <translation>Zaloguj się ponownie, aby zaakceptować regulamin.</translation>
    </message>
    <message>
        <source>The password has been changed. Sign in with the new one.</source>
        <translation>Hasło zostało zmienione. Zaloguj się nowym hasłem.</translation>
    </message>
</context>
<context>
    <name>SignInFormView</name>
    <message>
        <source>Good to see you!
Sign in to your QV account</source>
        <translation>Dobrze Cię widzieć!
Zaloguj się do swojego konta QV</translation>
    </message>
    <message>
        <source>QV Number / Email</source>
        <translation>Nr QV / E-mail</translation>
    </message>
    <message>
        <source>Password</source>
        <translation>Hasło</translation>
    </message>
</context>
<context>
    <name>SignInLinksView</name>
    <message>
        <source>Information completed or awaiting new invitation? &lt;underline&gt;Refresh!&lt;/underline&gt;</source>
        <translation>Dane uzupełnione lub oczekujesz nowego zaproszenia? &lt;underline&gt;Odśwież!&lt;/underline&gt;</translation>
    </message>
    <message>
        <source>Forgot your password? &lt;underline&gt;Reset it&lt;/underline&gt;</source>
        <translation>Nie pamiętasz hasła? &lt;underline&gt;Zresetuj je&lt;/underline&gt;</translation>
    </message>
    <message>
        <source>Didn&apos;t receive the SMS? &lt;underline&gt;Resend&lt;/underline&gt;</source>
        <translation>SMS nie przyszedł? &lt;underline&gt;Wyślij ponownie&lt;/underline&gt;</translation>
    </message>
    <message>
        <source>Didn&apos;t receive the email? &lt;underline&gt;Resend&lt;/underline&gt;</source>
        <translation>Email nie dotarł? &lt;underline&gt;Wyślij ponownie&lt;/underline&gt;</translation>
    </message>
    <message>
        <source>Transfer account</source>
        <translation>Przenieś konto</translation>
    </message>
    <message>
        <source>Next</source>
        <translation>Dalej</translation>
    </message>
    <message>
        <source>Sign in</source>
        <translation>Zaloguj się</translation>
    </message>
    <message>
        <source>Remember me</source>
        <translation>Zapamiętaj mnie</translation>
    </message>
    <message>
        <source>Sign in automatically</source>
        <translation>Zaloguj automatycznie</translation>
    </message>
</context>
<context>
    <name>SignInPage</name>
    <message>
        <source>Register your company through the &lt;underline&gt;Orvo for macOS/Windows&lt;/underline&gt;</source>
        <translation>Zarejestruj swoją firmę przez &lt;underline&gt;aplikację Orvo na macOS/Windows&lt;/underline&gt;</translation>
    </message>
</context>
<context>
    <name>WhatsNewBanner</name>
    <message>
        <source>Video calls are now available in Orvo!</source>
        <translation>Już są rozmowy wideo w Orvo!</translation>
    </message>
    <message>
        <source>View</source>
        <translation>Zobacz</translation>
    </message>
</context>
</TS>
