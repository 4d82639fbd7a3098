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
        <translation>Nieprawidłowy numer telefonu</translation>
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
    <name>PhoneNumberFields</name>
    <message>
        <source>Prefix</source>
        <translation>Prefiks</translation>
    </message>
    <message>
        <source>Phone number</source>
        <translation>Numer telefonu</translation>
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
    <name>StepperStep</name>
    <message>
        <source>Completed</source>
        <translation>Ukończony</translation>
    </message>
</context>
</TS>
