<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="pl">
<context>
    <name>AboutSection</name>
    <message>
        <source>About the Application</source>
        <translation>O aplikacji</translation>
    </message>
    <message>
        <source>Used Licenses</source>
        <translation>Wykorzystywane licencje</translation>
    </message>
    <message>
        <source>Learn more about Orvo for business</source>
        <translation>Dowiedz się więcej o Orvo dla biznesu</translation>
    </message>
    <message>
        <source>Terms of Use</source>
        <translation>Regulamin korzystania z aplikacji</translation>
    </message>
    <message>
        <source>Privacy Policy</source>
        <translation>Polityka prywatności</translation>
    </message>
    <message>
        <source>Application Version</source>
        <translation>Wersja aplikacji</translation>
    </message>
</context>
<context>
    <name>LicensePackageList</name>
    <message>
        <source>Used Licenses</source>
        <translation>Wykorzystywane licencje</translation>
    </message>
</context>
<context>
    <name>LicensesPage</name>
    <message>
        <source>Used Licenses</source>
        <translation>Wykorzystywane licencje</translation>
    </message>
    <message>
        <source>Back to Used Licenses</source>
        <translation>Wróć do Wykorzystywanych licencji</translation>
    </message>
    <message>
        <source>Back to Settings</source>
        <translation>Wróć do Ustawień</translation>
    </message>
</context>
<context>
    <name>PhoneAboutPage</name>
    <message>
        <source>About the Application</source>
        <translation>O aplikacji</translation>
    </message>
</context>
<context>
    <name>PhoneConsentsPage</name>
    <message>
        <source>Expressed Consents</source>
        <translation>Wyrażone zgody</translation>
    </message>
</context>
<context>
    <name>PhoneLicensesPage</name>
    <message>
        <source>Used Licenses</source>
        <translation>Wykorzystywane licencje</translation>
    </message>
    <message>
        <source>Back to Used Licenses</source>
        <translation>Wróć do Wykorzystywanych licencji</translation>
    </message>
</context>
<context>
    <name>PhoneSettingsPage</name>
    <message>
        <source>Settings</source>
        <translation>Ustawienia</translation>
    </message>
    <message>
        <source>User Settings</source>
        <translation>Ustawienia użytkownika</translation>
    </message>
    <message>
        <source>Public Profile</source>
        <translation>Profil publiczny</translation>
    </message>
    <message>
        <source>Set this if you want to receive messages from people outside your organization and be visible in the QV public directory.</source>
        <translation>Ustaw, jeśli chcesz przyjmować wiadomości od osób spoza organizacji i być widocznym w katalogu publicznym QV</translation>
    </message>
    <message>
        <source>Show status publicly</source>
        <translation>Pokazuj status publicznie</translation>
    </message>
    <message>
        <source>Expressed Consents</source>
        <translation>Wyrażone zgody</translation>
    </message>
    <message>
        <source>About the Application</source>
        <translation>O aplikacji</translation>
    </message>
</context>
<context>
    <name>SettingsPage</name>
    <message>
        <source>Settings</source>
        <translation>Ustawienia</translation>
    </message>
    <message>
        <source>User Settings</source>
        <translation>Ustawienia użytkownika</translation>
    </message>
    <message>
        <source>Public Profile</source>
        <translation>Profil publiczny</translation>
    </message>
    <message>
        <source>Set this if you want to receive messages from people outside your organization and be visible in the QV public directory.</source>
        <translation>Ustaw, jeśli chcesz przyjmować wiadomości od osób spoza organizacji i być widocznym w katalogu publicznym QV</translation>
    </message>
    <message>
        <source>Show status publicly</source>
        <translation>Pokazuj status publicznie</translation>
    </message>
    <message>
        <source>Expressed Consents</source>
        <translation>Wyrażone zgody</translation>
    </message>
</context>
</TS>
