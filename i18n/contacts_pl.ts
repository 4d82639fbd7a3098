<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="pl">
<context>
    <name>ChosenContactsChip</name>
    <message>
        <source>End the choice of contacts</source>
        <translation>Zakończ wybór kontaktów</translation>
    </message>
    <message numerus="yes">
        <source>%n selected</source>
        <translation>
            <numerusform>%n wybrany</numerusform>
            <numerusform>%n wybranych</numerusform>
            <numerusform>%n wybranych</numerusform>
        </translation>
    </message>
</context>
<context>
    <name>ContactTreeList</name>
    <message>
        <source>Contacts</source>
        <translation>Kontakty</translation>
    </message>
</context>
<context>
    <name>ContactTreeRow</name>
    <message>
        <source>Group Chats</source>
        <translation>Rozmowy grupowe</translation>
    </message>
    <message>
        <source>Expanded</source>
        <translation>Rozwinięta</translation>
    </message>
    <message>
        <source>Collapsed</source>
        <translation>Zwinięta</translation>
    </message>
</context>
<context>
    <name>ContactsPanel</name>
    <message>
        <source>New Group Chat</source>
        <translation>Nowa rozmowa grupowa</translation>
    </message>
    <message>
        <source>Something went wrong, try again.</source>
        <translation>Coś poszło nie tak, spróbuj ponownie.</translation>
    </message>
</context>
<context>
    <name>ContactsSearchPanel</name>
    <message>
        <source>Contacts</source>
        <translation>Kontakty</translation>
    </message>
    <message>
        <source>Add contact</source>
        <translation>Dodaj kontakt</translation>
    </message>
    <message>
        <source>Search Contact</source>
        <translation>Wyszukaj kontakt</translation>
    </message>
</context>
<context>
    <name>NewGroupChatButton</name>
    <message>
        <source>Create</source>
        <translation>Utwórz</translation>
    </message>
    <message>
        <source>New Group Chat</source>
        <translation>Nowa rozmowa grupowa</translation>
    </message>
</context>
</TS>
