<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="pl">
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
    <message>
        <source>Welcome to &lt;bold&gt;Orvo!&lt;/bold&gt;</source>
        <translation>Witaj w &lt;bold&gt;Orvo!&lt;/bold&gt;</translation>
    </message>
</context>
</TS>
