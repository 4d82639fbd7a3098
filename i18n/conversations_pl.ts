<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="pl">
<context>
    <name>CallInProgressLine</name>
    <message>
        <source>Leave the call</source>
        <translation>Opuść połączenie</translation>
    </message>
    <message>
        <source>Are you sure you want to leave the group call</source>
        <translation>Czy na pewno chcesz opuścić połączenie grupowe</translation>
    </message>
    <message>
        <source>Are you sure you want to leave the call with the user</source>
        <translation>Czy na pewno chcesz opuścić połączenie z użytkownikiem</translation>
    </message>
</context>
<context>
    <name>ContactFilterPicker</name>
    <message>
        <source>Search contact</source>
        <translation>Wyszukaj kontakt</translation>
    </message>
</context>
<context>
    <name>ConversationFilterForm</name>
    <message>
        <source>Show conversations:</source>
        <translation>Pokaż rozmowy:</translation>
    </message>
    <message>
        <source>all</source>
        <translation>wszystkie</translation>
    </message>
    <message>
        <source>only unread</source>
        <translation>tylko nieprzeczytane</translation>
    </message>
    <message>
        <source>Show conversations with:</source>
        <translation>Pokaż rozmowy z:</translation>
    </message>
    <message>
        <source>all</source>
        <comment>with all people</comment>
        <translation>wszystkimi</translation>
    </message>
    <message>
        <source>with selected contact</source>
        <translation>z wybranym kontaktem</translation>
    </message>
    <message>
        <source>Timespan:</source>
        <translation>Zakres czasu:</translation>
    </message>
    <message>
        <source>last 90 days</source>
        <translation>ostatnie 90 dni</translation>
    </message>
    <message>
        <source>select timespan</source>
        <translation>wybierz zakres</translation>
    </message>
    <message>
        <source>From</source>
        <translation>Od</translation>
    </message>
    <message>
        <source>To</source>
        <translation>Do</translation>
    </message>
</context>
<context>
    <name>ConversationFiltersPanel</name>
    <message>
        <source>Remove filters</source>
        <translation>Usuń filtry</translation>
    </message>
    <message>
        <source>Filter</source>
        <translation>Filtruj</translation>
    </message>
</context>
<context>
    <name>ConversationListFrame</name>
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
    <name>ConversationSearchField</name>
    <message>
        <source>Search conversation</source>
        <translation>Wyszukaj rozmowę</translation>
    </message>
</context>
<context>
    <name>ConversationSearchPanel</name>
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
    <message>
        <source>Video call in progress</source>
        <translation>Trwa rozmowa wideo</translation>
    </message>
    <message>
        <source>Invite you to a video call</source>
        <translation>Zapraszają Cię do rozmowy wideo</translation>
    </message>
    <message>
        <source>invites you to a video call</source>
        <translation>zaprasza Cię do rozmowy wideo</translation>
    </message>
</context>
<context>
    <name>ConversationsTitle</name>
    <message>
        <source>Conversations</source>
        <translation>Rozmowy</translation>
    </message>
</context>
<context>
    <name>DateInputField</name>
    <message>
        <source>DD/MM/YYYY</source>
        <translation>DD/MM/RRRR</translation>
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
    <name>PhoneContactChoice</name>
    <message>
        <source>Search contact</source>
        <translation>Wyszukaj kontakt</translation>
    </message>
    <message>
        <source>Remove</source>
        <translation>Usuń</translation>
    </message>
</context>
<context>
    <name>PhoneConversationFiltersPage</name>
    <message>
        <source>Filter conversations</source>
        <translation>Filtruj rozmowy</translation>
    </message>
    <message>
        <source>Clear</source>
        <translation>Wyczyść</translation>
    </message>
    <message>
        <source>Filter</source>
        <translation>Filtruj</translation>
    </message>
</context>
<context>
    <name>PhoneConversationListView</name>
    <message>
        <source>Search conversation</source>
        <translation>Wyszukaj rozmowę</translation>
    </message>
    <message>
        <source>Filter</source>
        <translation>Filtruj</translation>
    </message>
</context>
<context>
    <name>PhoneConversationRow</name>
    <message>
        <source>Remove conversation</source>
        <translation>Usuń konwersację</translation>
    </message>
</context>
<context>
    <name>PhoneConversationSearchPage</name>
    <message>
        <source>Search conversation</source>
        <translation>Wyszukaj rozmowę</translation>
    </message>
    <message>
        <source>Filter</source>
        <translation>Filtruj</translation>
    </message>
    <message>
        <source>Search results: %1</source>
        <translation>Wyniki wyszukiwania: %1</translation>
    </message>
</context>
<context>
    <name>PhoneSelectContactPage</name>
    <message>
        <source>Filter conversations</source>
        <translation>Filtruj rozmowy</translation>
    </message>
    <message>
        <source>Search contact</source>
        <translation>Wyszukaj kontakt</translation>
    </message>
</context>
<context>
    <name>RemoveConversationDialog</name>
    <message>
        <source>Remove conversation</source>
        <translation>Usuń konwersację</translation>
    </message>
    <message>
        <source>Are you sure you want to delete the whole conversation?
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
