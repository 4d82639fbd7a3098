<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="en">
<context>
    <name>ConversationSearchPanel</name>
    <message numerus="yes">
        <source>Selected messages (%n)</source>
        <translation>
            <numerusform>Selected message (%n)</numerusform>
            <numerusform>Selected messages (%n)</numerusform>
        </translation>
    </message>
</context>
</TS>
