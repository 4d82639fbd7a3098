<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="pl">
<context>
    <name>ConferenceAvatarIcon</name>
    <message>
        <source>Group conversation</source>
        <translation>Rozmowa grupowa</translation>
    </message>
</context>
<context>
    <name>PresenceLooks</name>
    <message>
        <source>Available</source>
        <translation>Dostępny</translation>
    </message>
    <message>
        <source>Unavailable</source>
        <translation>Niedostępny</translation>
    </message>
    <message>
        <source>Be right back</source>
        <translation>Zaraz wracam</translation>
    </message>
    <message>
        <source>Chatting</source>
        <translation>Pogadam</translation>
    </message>
    <message>
        <source>Do not disturb</source>
        <translation>Nie przeszkadzać</translation>
    </message>
    <message>
        <source>Ignored</source>
        <translation>Ignorowany</translation>
    </message>
    <message>
        <source>Invisible</source>
        <translation>Niewidoczny</translation>
    </message>
    <message>
        <source>Group conversation</source>
        <translation>Rozmowa grupowa</translation>
    </message>
    <message>
        <source>AI Assistant</source>
        <translation>Asystent AI</translation>
    </message>
</context>
</TS>
