<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="en">
<context>
    <name>InvoiceOverdueBox</name>
    <message numerus="yes">
        <source>%n days ago</source>
        <translation>
            <numerusform>%n day ago</numerusform>
            <numerusform>%n days ago</numerusform>
        </translation>
    </message>
</context>
<context>
    <name>PackageStatusCard</name>
    <message numerus="yes">
        <source>You have only %n accounts left to use.</source>
        <translation>
            <numerusform>You have only %n account left to use.</numerusform>
            <numerusform>You have only %n accounts left to use.</numerusform>
        </translation>
    </message>
    <message numerus="yes">
        <source>(%n days until subscription expires)</source>
        <translation>
            <numerusform>(%n day until subscription expires)</numerusform>
            <numerusform>(%n days until subscription expires)</numerusform>
        </translation>
    </message>
</context>
</TS>
