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
</TS>
