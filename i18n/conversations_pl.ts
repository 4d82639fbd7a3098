<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="pl">
<context>
    <name>ConversationListView</name>
    <message>
        <source>Conversations</source>
        <translation>Rozmowy</translation>
    </message>
    <message>
        <source>No new messages.</source>
        <translation>Brak nowych wiadomości.</translation>
    </message>
    <message>
        <source>Something went wrong, try again.</source>
        <translation>Coś poszło nie tak, spróbuj ponownie.</translation>
    </message>
    <message>
        <source>Not found.</source>
        <translation>Nie znaleziono.</translation>
    </message>
</context>
<context>
    <name>ConversationScrollList</name>
    <message>
        <source>To the latest</source>
        <translation>Do najnowszych</translation>
    </message>
</context>
<context>
    <name>ConversationSearchPanel</name>
    <message>
        <source>Search conversation</source>
        <translation>Wyszukaj rozmowę</translation>
    </message>
    <message>
        <source>Show:</source>
        <translation>Pokaż:</translation>
    </message>
    <message>
        <source>All messages</source>
        <translation>Wszystkie wiadomości</translation>
    </message>
    <message numerus="yes">
        <source>Selected messages (%n)</source>
        <translation>
            <numerusform>Wybrane wiadomości (%n)</numerusform>
            <numerusform>Wybrane wiadomości (%n)</numerusform>
            <numerusform>Wybrane wiadomości (%n)</numerusform>
        </translation>
    </message>
</context>
<context>
    <name>ConversationTile</name>
    <message>
        <source>Me</source>
        <translation>Ja</translation>
    </message>
    <message>
        <source>Unread</source>
        <translation>Nieprzeczytane</translation>
    </message>
    <message>
        <source>Remove conversation</source>
        <translation>Usuń konwersację</translation>
    </message>
</context>
<context>
    <name>MessageHitRow</name>
    <message>
        <source>Me</source>
        <translation>Ja</translation>
    </message>
</context>
<context>
    <name>RemoveConversationDialog</name>
    <message>
        <source>Remove conversation</source>
        <translation>Usuń konwersację</translation>
    </message>
    <message>
        <source>Are you sure you want to delete whole conversation?
This action is irreversible!</source>
        <translation>Czy na pewno chcesz usunąć całą konwersację?
Ta czynność jest nieodwracalna!</translation>
    </message>
    <message>
        <source>Something went wrong, try again.</source>
        <translation>Coś poszło nie tak, spróbuj ponownie.</translation>
    </message>
    <message>
        <source>No</source>
        <translation>Nie</translation>
    </message>
    <message>
        <source>Yes, remove</source>
        <translation>Tak, usuń</translation>
    </message>
</context>
</TS>
