<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="pl">
<context>
    <name>ChevronToggleHeader</name>
    <message>
        <source>Collapse</source>
        <translation>Zwiń</translation>
    </message>
    <message>
        <source>Expand</source>
        <translation>Rozwiń</translation>
    </message>
</context>
<context>
    <name>CopiedFeedback</name>
    <message>
        <source>Copy</source>
        <translation>Kopiuj</translation>
    </message>
    <message>
        <source>Copied</source>
        <translation>Skopiowano</translation>
    </message>
</context>
<context>
    <name>DatePickerHeader</name>
    <message>
        <source>Close</source>
        <translation>Zamknij</translation>
    </message>
</context>
<context>
    <name>ErrorView</name>
    <message>
        <source>Something went wrong, try again.</source>
        <translation>Coś poszło nie tak, spróbuj ponownie.</translation>
    </message>
    <message>
        <source>Refresh</source>
        <translation>Odśwież</translation>
    </message>
</context>
<context>
    <name>ErrorViewWithBack</name>
    <message>
        <source>Something went wrong, try again.</source>
        <translation>Coś poszło nie tak, spróbuj ponownie.</translation>
    </message>
    <message>
        <source>Back</source>
        <translation>Wróć</translation>
    </message>
</context>
<context>
    <name>InfoDialog</name>
    <message>
        <source>Close</source>
        <translation>Zamknij</translation>
    </message>
</context>
<context>
    <name>PublicPageHeader</name>
    <message>
        <source>Need QV for your organization?</source>
        <translation>Potrzebujesz QV dla organizacji?</translation>
    </message>
    <message>
        <source>Already have an account?</source>
        <translation>Masz już konto?</translation>
    </message>
    <message>
        <source>Create an account</source>
        <translation>Utwórz konto</translation>
    </message>
    <message>
        <source>Sign in</source>
        <translation>Zaloguj się</translation>
    </message>
</context>
</TS>
