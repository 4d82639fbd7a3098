<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="pl">
<context>
    <name>DialogFallback</name>
    <message>
        <source>This can&apos;t be shown.</source>
        <translation>Nie można tego wyświetlić.</translation>
    </message>
</context>
<context>
    <name>MainNavigationBar</name>
    <message>
        <source>Conversations</source>
        <translation>Rozmowy</translation>
    </message>
</context>
<context>
    <name>NavigationRailLinks</name>
    <message>
        <source>Your Package</source>
        <translation>Twój pakiet</translation>
    </message>
    <message>
        <source>Your Team</source>
        <translation>Twój zespół</translation>
    </message>
</context>
<context>
    <name>PageFallback</name>
    <message>
        <source>This page can&apos;t be shown.</source>
        <translation>Nie można wyświetlić tej strony.</translation>
    </message>
    <message>
        <source>Conversations</source>
        <translation>Rozmowy</translation>
    </message>
</context>
<context>
    <name>TrayIcon</name>
    <message>
        <source>Close</source>
        <translation>Zamknij</translation>
    </message>
    <message>
        <source>Quit Orvo</source>
        <translation>Zakończ Orvo</translation>
    </message>
</context>
</TS>
