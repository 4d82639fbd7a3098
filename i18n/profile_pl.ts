<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="pl">
<context>
    <name>UserMenu</name>
    <message>
        <source>Your menu</source>
        <translation>Twoje menu</translation>
    </message>
    <message>
        <source>Your Profile</source>
        <translation>Twój profil</translation>
    </message>
    <message>
        <source>Settings</source>
        <translation>Ustawienia</translation>
    </message>
    <message>
        <source>Help</source>
        <translation>Pomoc</translation>
    </message>
    <message>
        <source>Sign Out</source>
        <translation>Wyloguj</translation>
    </message>
</context>
</TS>
