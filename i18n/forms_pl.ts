<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="pl">
<context>
    <name>AutocompleteField</name>
    <message>
        <source>Choose</source>
        <translation>Wybierz</translation>
    </message>
</context>
<context>
    <name>ErrorMessages</name>
    <message>
        <source>Unknown error</source>
        <translation>Nieznany błąd</translation>
    </message>
    <message>
        <source>Invalid code. Generate the code again</source>
        <translation>Nieprawidłowy kod. Wygeneruj kod ponownie</translation>
    </message>
    <message>
        <source>Invalid code</source>
        <translation>Niepoprawny kod</translation>
    </message>
    <message>
        <source>The zip code is too long</source>
        <translation>Kod pocztowy jest za długi</translation>
    </message>
    <message>
        <source>The zip code is too short</source>
        <translation>Kod pocztowy jest za krótki</translation>
    </message>
    <message>
        <source>The NIP/VAT number is too long</source>
        <translation>NIP/VAT jest za długi</translation>
    </message>
    <message>
        <source>The NIP/VAT number is too short</source>
        <translation>NIP/VAT jest za krótki</translation>
    </message>
    <message>
        <source>The country name is too long</source>
        <translation>Kraj jest za długi</translation>
    </message>
    <message>
        <source>The country name is too short</source>
        <translation>Kraj jest za krótki</translation>
    </message>
    <message>
        <source>The city name is too long</source>
        <translation>Miasto jest za długie</translation>
    </message>
    <message>
        <source>City is too short</source>
        <translation>Miasto jest za krótkie</translation>
    </message>
    <message>
        <source>Address is too long</source>
        <translation>Adres jest za długi</translation>
    </message>
    <message>
        <source>Address is too short</source>
        <translation>Adres jest za krótki</translation>
    </message>
    <message>
        <source>Incorrect date</source>
        <translation>Nieprawidłowa data</translation>
    </message>
    <message>
        <source>Invalid website</source>
        <translation>Nieprawidłowa strona internetowa</translation>
    </message>
    <message>
        <source>Select one of the options from the displayed list</source>
        <translation>Wybierz jedną z opcji z wyświetlonej listy</translation>
    </message>
    <message>
        <source>Surname is too long</source>
        <translation>Nazwisko jest zbyt długie</translation>
    </message>
    <message>
        <source>Surname should have at least 2 characters</source>
        <translation>Nazwisko powinno mieć minimum 2 znaki</translation>
    </message>
    <message>
        <source>Failed to add subgroup</source>
        <translation>Nie udało się dodać podgrupy</translation>
    </message>
    <message>
        <source>A subgroup with the given name already exists</source>
        <translation>Podgrupa o podanej nazwie już istnieje</translation>
    </message>
    <message>
        <source>Failed to add group</source>
        <translation>Nie udało się dodać grupy</translation>
    </message>
    <message>
        <source>A group with the given name already exists</source>
        <translation>Grupa o podanej nazwie już istnieje</translation>
    </message>
    <message>
        <source>Group name is too long</source>
        <translation>Nazwa grupy jest zbyt długa</translation>
    </message>
    <message>
        <source>Group name is too short, it should have at least 2 characters</source>
        <translation>Nazwa grupy jest zbyt krótka, powinna mieć minimum 2 znaki</translation>
    </message>
    <message>
        <source>Job title is too long</source>
        <translation>Nazwa stanowiska jest za długa</translation>
    </message>
    <message>
        <source>Invalid phone number</source>
        <translation> Nieprawidłowy numer telefonu</translation>
    </message>
    <message>
        <source>The repeated password is different from the password, correct the entered passwords</source>
        <translation>Powtórzone hasło jest inne niż hasło, popraw wprowadzone hasła</translation>
    </message>
    <message>
        <source>Password should have at least 8 characters (including at least two types from the set: letter, number, special characters)</source>
        <translation>Hasło powinno mieć minimum 8 znaków (w tym przynajmniej dwa typy ze zbioru: litera, cyfra, znaki specjalne)</translation>
    </message>
    <message>
        <source>Password is too long</source>
        <translation>Hasło jest za długie</translation>
    </message>
    <message>
        <source>Password is too short</source>
        <translation>Hasło jest za krótkie</translation>
    </message>
    <message>
        <source>Login is too long</source>
        <translation>Login jest za długi</translation>
    </message>
    <message>
        <source>Login is too short</source>
        <translation>Login jest za krótki</translation>
    </message>
    <message>
        <source>Form errors</source>
        <translation>Błędy w formularzu</translation>
    </message>
    <message>
        <source>Name is too long</source>
        <translation>Imię jest zbyt długie</translation>
    </message>
    <message>
        <source>Name should have at least 2 characters</source>
        <translation>Imię powinno mieć minimum 2 znaki</translation>
    </message>
    <message>
        <source>Field cannot be empty</source>
        <translation>Pole nie może być puste</translation>
    </message>
    <message>
        <source>The given email address is already in use</source>
        <translation>Podany adres e-mail jest już wykorzystany</translation>
    </message>
    <message>
        <source>Invalid email address</source>
        <translation>Niepoprawny adres e-mail</translation>
    </message>
    <message>
        <source>Email is too long</source>
        <translation>E-mail jest za długi</translation>
    </message>
    <message>
        <source>Consent is required</source>
        <translation>Konieczne jest wyrażenie zgód</translation>
    </message>
    <message>
        <source>Organization name is too long</source>
        <translation>Nazwa organizacji jest zbyt długa</translation>
    </message>
    <message>
        <source>Organization name is too short, it should have at least 2 characters</source>
        <translation>Nazwa organizacji jest zbyt krótka, powinna mieć minimum 2 znaki</translation>
    </message>
    <message>
        <source>Invalid data</source>
        <translation>Nieprawidłowe dane</translation>
    </message>
    <message>
        <source>Data verification failed, registration will not be completed. If the problem persists, contact the QV technical team via email %1</source>
        <translation>Nie udało się zweryfikować danych, rejestracja nie zostanie dokończona. Jeśli problem się powtarza, skontaktuj się z zespołem technicznym QV przez mail %1</translation>
    </message>
    <message>
        <source>SMS code sending limit exceeded, try later</source>
        <translation>Wyczerpano limit wysłanych kodów sms, spróbuj później</translation>
    </message>
    <message>
        <source>Registration limit for the given phone number exceeded</source>
        <translation>Wyczerpano limit rejestracji na podany numer telefonu</translation>
    </message>
    <message>
        <source>Registration cannot be completed due to your IP address, contact the QV technical team</source>
        <translation>Rejestracja nie może być dokończona z powodu twojego adresu IP, skontaktuj się z zespołem technicznym QV</translation>
    </message>
    <message>
        <source>The provided data cannot be used for registration, contact the QV technical team</source>
        <translation>Podane dane nie mogą być wykorzystane do rejestracji, skontaktuj się z zespołem technicznym QV</translation>
    </message>
    <message>
        <source>Organization Plan Person Limit Exceeded. Your organization has reached the maximum number of people allowed in the current plan. To invite new people, an upgrade is required.</source>
        <translation>Przekroczono Limit Osób w Planie Organizacji. Twoja organizacja osiągnęła maksymalną liczbę osób przewidzianą w bieżącym planie. Aby móc zapraszać nowe osoby, konieczne jest zwiększenie planu.</translation>
    </message>
    <message>
        <source>User with the provided number has already joined another organization</source>
        <translation>Użytkownik o podanym numerze dołączył już do innej organizacji</translation>
    </message>
    <message>
        <source>User with the provided QV number does not exist</source>
        <translation>Użytkownik o podanym numerze QV nie istnieje</translation>
    </message>
    <message>
        <source>Failed to reset password</source>
        <translation>Nie udało się zresetować hasła</translation>
    </message>
    <message>
        <source>Failed to remove user</source>
        <translation>Nie udało się usunąć użytkownika</translation>
    </message>
    <message>
        <source>To remove your account, ask another administrator</source>
        <translation>Aby usunąć swoje konto, poproś innego administratora</translation>
    </message>
    <message>
        <source>To remove your administrator privileges, ask another administrator</source>
        <translation>Aby odebrać sobie uprawnienia administratora, poproś innego administratora</translation>
    </message>
    <message>
        <source>Failed to change user data</source>
        <translation>Nie udało się zmienić danych użytkownika</translation>
    </message>
    <message>
        <source>Invalid data</source>
        <comment>when a password is changed</comment>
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
        <translation>Wyczerpano limit wysłanych wiadomości z kodem werfikacyjnym</translation>
    </message>
    <message>
        <source>Your QV account has been blocked due to the expiration of the Orvo subscription. Contact the Orvo administrator in your organization</source>
        <translation>Twoje konto QV zostało zablokowane z powodu wygaśnięcia subskrypcji Orvo. Skontaktuj się z administratorem Orvo w Twojej organizacji</translation>
    </message>
    <message>
        <source>You are trying to log in to Orvo with QV Messenger user data. To use Orvo for companies and teams, create a separate Orvo account.</source>
        <translation>Próbujesz zalogować się do Orvo danymi użytkownika komunikatora QV. Aby korzystać z Orvo dla firm i zespołów, załóż osobne konto na Orvo.</translation>
    </message>
    <message>
        <source>The verification attempt limit for logging in on a new device has been reached. You may try again later. For questions, please contact us via email at &lt;underline&gt;%1&lt;/underline&gt;</source>
        <translation>Limit prób weryfikacji logowania na nowym urządzeniu został wykorzystany. Możesz spróbować później. W razie pytań prosimy o kontakt mailowy na adres &lt;underline&gt;%1&lt;/underline&gt;</translation>
    </message>
    <message>
        <source>The temporary password has expired.</source>
        <translation>Tymczasowe hasło wygasło.</translation>
    </message>
    <message>
        <source>Your account has been deleted.</source>
        <translation>Twoje konto zostało usunięte.</translation>
    </message>
    <message>
        <source>Your account has been temporarily blocked.</source>
        <translation>Twoje konto zostało tymczasowo zablokowane.</translation>
    </message>
    <message>
        <source>Your account has been banned.</source>
        <translation>Twoje konto zostało zablokowane.</translation>
    </message>
    <message>
        <source>The login data provided is incorrect.</source>
        <translation>Podane dane logowania są nieprawidłowe.</translation>
    </message>
    <message>
        <source>Failed to log in. Please try again later.</source>
        <translation>Nie udało się zalogować. Spróbuj ponownie później.</translation>
    </message>
    <message>
        <source>Failed to fetch all user data</source>
        <translation>Nie udało się pobrać wszystkich danych użytkownika</translation>
    </message>
    <message>
        <source>Failed to add contact</source>
        <translation>Nie udało się dodać kontaktu</translation>
    </message>
    <message>
        <source>Your session has ended. Please sign in again.</source>
        <translation>Twoja sesja się zakończyła. Zaloguj się ponownie.</translation>
    </message>
    <message>
        <source>Orvo can&apos;t reach this computer&apos;s keyring. Unlock it and sign in again.</source>
        <translation>Orvo nie ma dostępu do bazy kluczy tego komputera. Odblokuj ją i zaloguj się ponownie.</translation>
    </message>
    <message>
        <source>Orvo can&apos;t open your data on this computer. Make sure that the disk isn&apos;t full, then sign in again.</source>
        <translation>Orvo nie może otworzyć Twoich danych na tym komputerze. Sprawdź, czy dysk nie jest pełny, i zaloguj się ponownie.</translation>
    </message>
</context>
<context>
    <name>FieldLabel</name>
    <message>
        <source>(optional)</source>
        <translation>(opcjonalnie)</translation>
    </message>
</context>
<context>
    <name>PasswordField</name>
    <message>
        <source>Show password</source>
        <translation>Pokaż hasło</translation>
    </message>
    <message>
        <source>Hide password</source>
        <translation>Ukryj hasło</translation>
    </message>
</context>
<context>
    <name>SearchFieldSuffix</name>
    <message>
        <source>Clear</source>
        <translation>Wyczyść</translation>
    </message>
</context>
<context>
    <name>ServiceConsents</name>
    <message>
        <source>I declare that I have read the &lt;bold-link&gt;Terms and Conditions&lt;/bold-link&gt; of the service and agree to the processing of my personal data by Harlowe S.A. to the extent necessary for the provision of services defined in the Terms</source>
        <translation>Oświadczam, że zapoznałem/am się z &lt;bold-link&gt;Regulaminem&lt;/bold-link&gt; serwisu i wyrażam zgodę na przetwarzanie moich danych osobowych przez Harlowe S.A. w celu i zakresie niezbędnym do świadczenia usług zdefiniowanych w Regulaminie</translation>
    </message>
    <message>
        <source>I declare that I have read and accept the &lt;bold-link&gt;Privacy Policy&lt;/bold-link&gt;</source>
        <translation>Oświadczam, że zapoznałem/am się i akceptuję &lt;bold-link&gt;Politykę Prywatności&lt;/bold-link&gt;</translation>
    </message>
    <message>
        <source>I consent to receiving marketing and commercial information from Harlowe S.A. at my email address &lt;optional&gt;(Optional)&lt;/optional&gt;</source>
        <translation>Wyrażam zgodę na przesyłanie na mój adres e-mail, informacji marketingowo-handlowych od Harlowe S.A. &lt;optional&gt;(Opcjonalnie)&lt;/optional&gt;</translation>
    </message>
</context>
<context>
    <name>StepperStep</name>
    <message>
        <source>Completed</source>
        <translation>Ukończony</translation>
    </message>
</context>
</TS>
