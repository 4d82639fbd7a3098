<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="pl">
<context>
    <name>AcceptInviteErrorDialog</name>
    <message>
        <source>Failed to approve invitation</source>
        <translation>Nie udało się potwierdzić zaproszenia</translation>
    </message>
    <message>
        <source>Close</source>
        <translation>Zamknij</translation>
    </message>
    <message>
        <source>Try again</source>
        <translation>Spróbuj ponownie</translation>
    </message>
</context>
<context>
    <name>AddConferenceContactDialog</name>
    <message>
        <source>Conversation Name</source>
        <translation>Nazwa rozmowy</translation>
    </message>
</context>
<context>
    <name>AddConferenceContactForm</name>
    <message>
        <source>Group Conversation Name</source>
        <translation>Nazwa rozmowy grupowej</translation>
    </message>
    <message>
        <source>Add</source>
        <translation>Dodaj</translation>
    </message>
    <message>
        <source>The group has been successfully added to contacts</source>
        <translation>Grupa została pomyślnie dodana do kontaktów</translation>
    </message>
    <message>
        <source>Failed to add the group to contacts</source>
        <translation>Nie udało się dodać grupy do kontaktów</translation>
    </message>
</context>
<context>
    <name>AddConferenceContactPage</name>
    <message>
        <source>Add conversation to contacts</source>
        <translation>Dodaj rozmowę do kontaktów</translation>
    </message>
    <message>
        <source>Close</source>
        <translation>Zamknij</translation>
    </message>
</context>
<context>
    <name>AddContactDialog</name>
    <message>
        <source>Add user
to your contacts</source>
        <translation>Dodaj użytkownika
do swoich kontaktów</translation>
    </message>
    <message>
        <source>The user will receive a contact invitation</source>
        <translation>Użytkownik otrzyma zaproszenie do kontaktów</translation>
    </message>
    <message>
        <source>QV number</source>
        <translation>Nr QV</translation>
    </message>
    <message>
        <source>Add</source>
        <translation>Dodaj</translation>
    </message>
    <message>
        <source>User successfully added</source>
        <translation>Użytkownik został pomyślnie dodany</translation>
    </message>
    <message>
        <source>The contact already exists</source>
        <translation>Kontakt już istnieje</translation>
    </message>
    <message>
        <source>Failed to add user</source>
        <translation>Nie udało się dodać użytkownika</translation>
    </message>
</context>
<context>
    <name>AddContactProcessingDialog</name>
    <message>
        <source>Add user to your contacts</source>
        <translation>Dodaj użytkownika do swoich kontaktów</translation>
    </message>
    <message>
        <source>Failed to add user</source>
        <translation>Nie udało się dodać użytkownika</translation>
    </message>
</context>
<context>
    <name>ChatHeader</name>
    <message>
        <source>Back to chat list</source>
        <translation>Wróć do listy rozmów</translation>
    </message>
    <message>
        <source>View full profile</source>
        <translation>Zobacz pełny profil</translation>
    </message>
</context>
<context>
    <name>ChatOptionsMenu</name>
    <message>
        <source>Remove from favorites</source>
        <translation>Usuń z ulubionych</translation>
    </message>
    <message>
        <source>Add to favorites</source>
        <translation>Dodaj do ulubionych</translation>
    </message>
    <message>
        <source>Rename</source>
        <translation>Zmień nazwę</translation>
    </message>
    <message>
        <source>View full profile</source>
        <translation>Zobacz pełny profil</translation>
    </message>
    <message>
        <source>Add to Contacts</source>
        <translation>Dodaj do kontaktów</translation>
    </message>
    <message>
        <source>Remove Conversation</source>
        <translation>Usuń rozmowę</translation>
    </message>
    <message>
        <source>Conversation options</source>
        <translation>Opcje rozmowy</translation>
    </message>
    <message>
        <source>Show Participants</source>
        <translation>Zobacz uczestników</translation>
    </message>
    <message>
        <source>Add conversation to contacts</source>
        <translation>Dodaj rozmowę do kontaktów</translation>
    </message>
    <message>
        <source>Add to contacts</source>
        <translation>Dodaj do kontaktów</translation>
    </message>
    <message>
        <source>Remove from contacts</source>
        <translation>Usuń z kontaktów</translation>
    </message>
    <message>
        <source>Contact options</source>
        <translation>Opcje kontaktu</translation>
    </message>
</context>
<context>
    <name>ChosenContactsChip</name>
    <message>
        <source>Cancel selection</source>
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
    <name>ContactCard</name>
    <message>
        <source>About me:</source>
        <translation>O mnie:</translation>
    </message>
    <message>
        <source>User profile:</source>
        <translation>Profil użytkownika:</translation>
    </message>
    <message>
        <source>Remove contact</source>
        <translation>Usuń kontakt</translation>
    </message>
    <message>
        <source>QV number:</source>
        <translation>Nr QV:</translation>
    </message>
    <message>
        <source>Name:</source>
        <translation>Imię:</translation>
    </message>
    <message>
        <source>Last name:</source>
        <translation>Nazwisko:</translation>
    </message>
    <message>
        <source>Email:</source>
        <translation>E-mail:</translation>
    </message>
    <message>
        <source>Phone number:</source>
        <translation>Nr telefonu:</translation>
    </message>
    <message>
        <source>Position:</source>
        <translation>Stanowisko:</translation>
    </message>
    <message>
        <source>Group:</source>
        <translation>Grupa:</translation>
    </message>
    <message>
        <source>Website:</source>
        <translation>Strona internetowa:</translation>
    </message>
    <message>
        <source>Company profile:</source>
        <translation>Profil firmy:</translation>
    </message>
    <message>
        <source>Industry:</source>
        <translation>Branża:</translation>
    </message>
    <message>
        <source>Send Email</source>
        <translation>Wyślij e-mail</translation>
    </message>
    <message>
        <source>Open in Browser</source>
        <translation>Otwórz w przeglądarce</translation>
    </message>
</context>
<context>
    <name>ContactCardOptions</name>
    <message>
        <source>Add to contacts</source>
        <translation>Dodaj do kontaktów</translation>
    </message>
    <message>
        <source>Remove from contacts</source>
        <translation>Usuń z kontaktów</translation>
    </message>
    <message>
        <source>Contact options</source>
        <translation>Opcje kontaktu</translation>
    </message>
</context>
<context>
    <name>ContactInvitationDialog</name>
    <message>
        <source>New invitation</source>
        <translation>Nowe zaproszenie</translation>
    </message>
    <message>
        <source>invites you to contact</source>
        <translation>zaprasza Cię do kontaktu</translation>
    </message>
    <message>
        <source>See profile</source>
        <translation>Zobacz profil</translation>
    </message>
</context>
<context>
    <name>ContactInvitations</name>
    <message>
        <source>Failed to approve invitation</source>
        <translation>Nie udało się potwierdzić zaproszenia</translation>
    </message>
    <message>
        <source>Failed to delete invitation</source>
        <translation>Nie udało się usunąć zaproszenia</translation>
    </message>
</context>
<context>
    <name>ContactRelationButton</name>
    <message>
        <source>Approve invitation</source>
        <translation>Potwierdź zaproszenie</translation>
    </message>
    <message>
        <source>Add to contacts</source>
        <translation>Dodaj do kontaktów</translation>
    </message>
</context>
<context>
    <name>ContactTreeList</name>
    <message>
        <source>Contacts</source>
        <translation>Kontakty</translation>
    </message>
    <message>
        <source>Not found.</source>
        <translation>Nie znaleziono.</translation>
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
    <message>
        <source>Partly selected</source>
        <translation>Wybrane częściowo</translation>
    </message>
    <message>
        <source>Selected</source>
        <translation>Wybrane</translation>
    </message>
    <message>
        <source>Not selected</source>
        <translation>Niewybrane</translation>
    </message>
</context>
<context>
    <name>ContactsPage</name>
    <message>
        <source>Contacts</source>
        <translation>Kontakty</translation>
    </message>
    <message>
        <source>Add contact</source>
        <translation>Dodaj kontakt</translation>
    </message>
    <message>
        <source>New Group Chat</source>
        <translation>Nowa rozmowa grupowa</translation>
    </message>
    <message>
        <source>Search Contact</source>
        <translation>Wyszukaj kontakt</translation>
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
    <name>ContactsSearchField</name>
    <message>
        <source>Search Contact</source>
        <translation>Wyszukaj kontakt</translation>
    </message>
</context>
<context>
    <name>ContactsSearchPage</name>
    <message>
        <source>Search Contact</source>
        <translation>Wyszukaj kontakt</translation>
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
</context>
<context>
    <name>GroupNames</name>
    <message>
        <source>Group Chat</source>
        <translation>Rozmowa grupowa</translation>
    </message>
</context>
<context>
    <name>InterlocutorHeader</name>
    <message>
        <source>Remove Conversation</source>
        <translation>Usuń rozmowę</translation>
    </message>
    <message>
        <source>Something went wrong, try again.</source>
        <translation>Coś poszło nie tak, spróbuj ponownie.</translation>
    </message>
</context>
<context>
    <name>InvitationAnswers</name>
    <message>
        <source>Delete</source>
        <translation>Usuń</translation>
    </message>
    <message>
        <source>Approve</source>
        <translation>Potwierdź</translation>
    </message>
</context>
<context>
    <name>InvitationsBanner</name>
    <message>
        <source>Invitations</source>
        <translation>Zaproszenia</translation>
    </message>
</context>
<context>
    <name>InvitationsDialog</name>
    <message>
        <source>Invitations</source>
        <translation>Zaproszenia</translation>
    </message>
</context>
<context>
    <name>InvitationsPage</name>
    <message>
        <source>Invitations</source>
        <translation>Zaproszenia</translation>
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
<context>
    <name>NewGroupChatPage</name>
    <message>
        <source>Something went wrong, try again.</source>
        <translation>Coś poszło nie tak, spróbuj ponownie.</translation>
    </message>
    <message>
        <source>New Group Chat</source>
        <translation>Nowa rozmowa grupowa</translation>
    </message>
    <message>
        <source>Group Chat</source>
        <translation>Rozmowa grupowa</translation>
    </message>
    <message>
        <source>Deselect all</source>
        <translation>Odznacz wszystkich</translation>
    </message>
</context>
<context>
    <name>PhoneChatHeader</name>
    <message>
        <source>Back</source>
        <translation>Wróć</translation>
    </message>
    <message>
        <source>View full profile</source>
        <translation>Zobacz pełny profil</translation>
    </message>
</context>
<context>
    <name>RemoveContactDialog</name>
    <message>
        <source>Remove Contact</source>
        <translation>Usuń kontakt</translation>
    </message>
    <message>
        <source>Are you sure you want to remove</source>
        <translation>Czy na pewno chcesz usunąć</translation>
    </message>
    <message>
        <source>from your contact list?</source>
        <translation>ze swojej listy kontaktów?</translation>
    </message>
    <message>
        <source>Failed to remove user</source>
        <translation>Nie udało się usunąć użytkownika</translation>
    </message>
    <message>
        <source>Yes, remove</source>
        <translation>Tak, usuń</translation>
    </message>
</context>
<context>
    <name>RenameConferencePage</name>
    <message>
        <source>Rename</source>
        <translation>Zmień nazwę</translation>
    </message>
    <message>
        <source>Close</source>
        <translation>Zamknij</translation>
    </message>
</context>
<context>
    <name>RenameContactDialog</name>
    <message>
        <source>Rename</source>
        <translation>Zmień nazwę</translation>
    </message>
</context>
<context>
    <name>RenameContactForm</name>
    <message>
        <source>Group Conversation Name</source>
        <translation>Nazwa rozmowy grupowej</translation>
    </message>
    <message>
        <source>Contact Name</source>
        <translation>Nazwa kontaktu</translation>
    </message>
    <message>
        <source>Change</source>
        <translation>Zmień</translation>
    </message>
    <message>
        <source>Name has been successfully changed</source>
        <translation>Nazwa została pomyślnie zmieniona</translation>
    </message>
    <message>
        <source>Failed to change the name</source>
        <translation>Nie udało się zmienić nazwy</translation>
    </message>
</context>
<context>
    <name>UserProfileCompactPage</name>
    <message>
        <source>QVwallet</source>
        <translation>QVwallet</translation>
    </message>
    <message>
        <source>Approve invitation</source>
        <translation>Potwierdź zaproszenie</translation>
    </message>
    <message>
        <source>Failed to approve invitation</source>
        <translation>Nie udało się potwierdzić zaproszenia</translation>
    </message>
</context>
<context>
    <name>UserProfilePage</name>
    <message>
        <source>QVwallet</source>
        <translation>QVwallet</translation>
    </message>
</context>
</TS>
