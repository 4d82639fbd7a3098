<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="pl">
<context>
    <name>CityField</name>
    <message>
        <source>City</source>
        <translation>Miejscowość</translation>
    </message>
</context>
</TS>
