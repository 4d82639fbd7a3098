<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="pl">
<context>
    <name>Notifications</name>
    <message>
        <source>Open</source>
        <translation>Otwórz</translation>
    </message>
    <message>
        <source>%1 to %2</source>
        <translation>%1 do %2</translation>
    </message>
    <message>
        <source>%1 to Group Chat</source>
        <translation>%1 do Rozmowy Grupowej</translation>
    </message>
    <message>
        <source>Incoming audio-video call</source>
        <translation>Przychodzące połączenie audio-video</translation>
    </message>
    <message>
        <source>Audio-video call ended</source>
        <translation>Zakończone połączenie audio-video</translation>
    </message>
    <message>
        <source>Group Chat</source>
        <translation>Rozmowa Grupowa</translation>
    </message>
    <message>
        <source>Unknown contact</source>
        <translation>Nieznany kontakt</translation>
    </message>
</context>
</TS>
