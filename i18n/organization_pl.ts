<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="pl">
<context>
    <name>AdminOptionsMenu</name>
    <message>
        <source>Admin options</source>
        <translation>Opcje administratora</translation>
    </message>
</context>
<context>
    <name>OrganizationLogoAvatar</name>
    <message>
        <source>Organization logo</source>
        <translation>Logo organizacji</translation>
    </message>
</context>
<context>
    <name>PersonFailures</name>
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
</context>
</TS>
