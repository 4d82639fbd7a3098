<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="pl">
<context>
    <name>ChatComposer</name>
    <message>
        <source>Attach file</source>
        <translation>Załącz plik</translation>
    </message>
</context>
<context>
    <name>ChatFilesCubit</name>
    <message>
        <source>Attach file</source>
        <translation>Załącz plik</translation>
    </message>
</context>
<context>
    <name>ChatMessageList</name>
    <message>
        <source>Messages</source>
        <translation>Wiadomości</translation>
    </message>
</context>
<context>
    <name>ChatMessageView</name>
    <message>
        <source>en</source>
        <comment>the code of this language</comment>
        <translation>pl</translation>
    </message>
    <message>
        <source>Me</source>
        <translation>Ja</translation>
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
    <name>ComposerField</name>
    <message>
        <source>Emoji</source>
        <translation>Emotki</translation>
    </message>
    <message>
        <source>Remove text</source>
        <translation>Usuń tekst</translation>
    </message>
</context>
<context>
    <name>EmojiChoice</name>
    <message>
        <source>Emoji</source>
        <translation>Emotki</translation>
    </message>
</context>
<context>
    <name>EmojiPicker</name>
    <message>
        <source>Search emojis</source>
        <translation>Wyszukaj emotki</translation>
    </message>
    <message>
        <source>Recently used</source>
        <translation>Ostatnio używane</translation>
    </message>
    <message>
        <source>All</source>
        <translation>Wszystkie</translation>
    </message>
</context>
<context>
    <name>InterlocutorNotReceivingMessagesDialog</name>
    <message>
        <source>This person does not accept messages from strangers</source>
        <translation>Ta osoba nie przyjmuje wiadomości od nieznajomych</translation>
    </message>
    <message>
        <source>This person is not receiving messages</source>
        <translation>Ta osoba nie przyjmuje wiadomości</translation>
    </message>
    <message>
        <source>OK</source>
        <translation>OK</translation>
    </message>
</context>
<context>
    <name>MessageComposer</name>
    <message>
        <source>Failed to transfer file</source>
        <translation>Nie udało się przesłać pliku</translation>
    </message>
    <message>
        <source>Failed to download file</source>
        <translation>Nie udało się pobrać pliku</translation>
    </message>
    <message>
        <source>A folder or file with an unsupported extension was not added to the clipboard.</source>
        <translation>Katalog lub plik o nieobsługiwanym rozszerzeniu nie został dodany do schowka.</translation>
    </message>
    <message>
        <source>Clipboard</source>
        <translation>Schowek</translation>
    </message>
    <message>
        <source>File transfer in progress...</source>
        <translation>Przesyłanie pliku w toku...</translation>
    </message>
    <message>
        <source>Write a message...</source>
        <translation>Napisz wiadomość...</translation>
    </message>
    <message>
        <source>Orvo has not received access to files. To enable access, tap Settings and grant permissions.</source>
        <translation>Orvo nie otrzymało dostępu do plików. Aby włączyć dostęp, stuknij Ustawienia i nadaj uprawnienia.</translation>
    </message>
    <message>
        <source>File has been saved</source>
        <translation>Plik został zapisany</translation>
    </message>
    <message>
        <source>Send as file</source>
        <translation>Wyślij jako plik</translation>
    </message>
    <message>
        <source>Send</source>
        <translation>Wyślij</translation>
    </message>
    <message>
        <source>This text is too long for a message. It can be sent as a file.</source>
        <translation>Ten tekst jest za długi na wiadomość. Można go wysłać jako plik.</translation>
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
