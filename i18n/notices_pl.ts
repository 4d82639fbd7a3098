<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="pl">
<context>
    <name>CopiedFeedback</name>
    <message>
        <source>Copy</source>
        <translation>Skopiuj</translation>
    </message>
    <message>
        <source>Copied</source>
        <translation>Skopiowano</translation>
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
</TS>
