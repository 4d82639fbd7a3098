<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="pl">
<context>
    <name>ChatMessageList</name>
    <message>
        <source>Messages</source>
        <translation>Wiadomości</translation>
    </message>
</context>
<context>
    <name>ChatPage</name>
    <message>
        <source>Start group conversation.</source>
        <translation>Rozpocznij rozmowę grupową.</translation>
    </message>
    <message>
        <source>Start conversation with user.</source>
        <translation>Rozpocznij rozmowę z użytkownikiem.</translation>
    </message>
    <message>
        <source>To the newest message</source>
        <translation>Do najnowszej wiadomości</translation>
    </message>
</context>
<context>
    <name>MessageStatusIcon</name>
    <message>
        <source>Sending</source>
        <translation>Wysyłanie</translation>
    </message>
    <message>
        <source>Sent</source>
        <translation>Wysłano</translation>
    </message>
</context>
<context>
    <name>SeenByAvatars</name>
    <message>
        <source>Seen</source>
        <translation>Przeczytano</translation>
    </message>
</context>
</TS>
