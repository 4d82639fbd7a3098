<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="pl">
<context>
    <name>AddGroupDialog</name>
    <message>
        <source>Add Subgroup</source>
        <translation>Dodaj podgrupę</translation>
    </message>
    <message>
        <source>Add Group</source>
        <translation>Dodaj grupę</translation>
    </message>
    <message>
        <source>In group: </source>
        <translation>W grupie: </translation>
    </message>
    <message>
        <source>Subgroup Name</source>
        <translation>Nazwa podgrupy</translation>
    </message>
    <message>
        <source>Group Name</source>
        <translation>Nazwa grupy</translation>
    </message>
    <message>
        <source>Failed to add subgroup</source>
        <translation>Nie udało się dodać podgrupy</translation>
    </message>
    <message>
        <source>Failed to add group</source>
        <translation>Nie udało się dodać grupy</translation>
    </message>
    <message>
        <source>Save</source>
        <translation>Zapisz</translation>
    </message>
    <message>
        <source>Create</source>
        <translation>Utwórz</translation>
    </message>
</context>
<context>
    <name>AddUserDialog</name>
    <message>
        <source>Add user</source>
        <translation>Dodaj użytkownika</translation>
    </message>
    <message>
        <source>Account type:</source>
        <translation>Typ konta:</translation>
    </message>
    <message>
        <source>New user</source>
        <translation>Nowy użytkownik</translation>
    </message>
    <message>
        <source>Existing QV number</source>
        <translation>Istniejący numer QV</translation>
    </message>
    <message>
        <source>In group: </source>
        <translation>W grupie: </translation>
    </message>
</context>
<context>
    <name>AdminOptionsMenu</name>
    <message>
        <source>Admin options</source>
        <translation>Opcje administratora</translation>
    </message>
</context>
<context>
    <name>ChangeUserGroupDialog</name>
    <message>
        <source>Change User Group</source>
        <translation>Zmień grupę użytkownika</translation>
    </message>
    <message>
        <source>Person:</source>
        <translation>Osoba:</translation>
    </message>
    <message>
        <source>Currently:</source>
        <translation>Obecnie:</translation>
    </message>
    <message>
        <source>Select a new group:</source>
        <translation>Wybierz nową grupę:</translation>
    </message>
    <message>
        <source>Something went wrong, try again.</source>
        <translation>Coś poszło nie tak, spróbuj ponownie.</translation>
    </message>
    <message>
        <source>Save changes</source>
        <translation>Zapisz zmiany</translation>
    </message>
</context>
<context>
    <name>EditOrganizationUserDialog</name>
    <message>
        <source>Edit User</source>
        <translation>Edytuj użytkownika</translation>
    </message>
    <message>
        <source>(account blocked)</source>
        <translation>(konto zablokowane)</translation>
    </message>
    <message>
        <source>(account not activated and blocked)</source>
        <translation>(konto nieaktywowane i zablokowane)</translation>
    </message>
    <message>
        <source>(account not activated)</source>
        <translation>(konto nieaktywowane)</translation>
    </message>
    <message>
        <source>Failed to fetch user data</source>
        <translation>Nie udało się pobrać danych użytkownika</translation>
    </message>
    <message>
        <source>Try again</source>
        <translation>Spróbuj ponownie</translation>
    </message>
</context>
<context>
    <name>EditOrganizationUserForm</name>
    <message>
        <source>In group: </source>
        <translation>W grupie: </translation>
    </message>
    <message>
        <source>Change</source>
        <translation>Zmień</translation>
    </message>
    <message>
        <source>First Name</source>
        <translation>Imię</translation>
    </message>
    <message>
        <source>Last Name</source>
        <translation>Nazwisko</translation>
    </message>
    <message>
        <source>Email</source>
        <translation>E-mail</translation>
    </message>
    <message>
        <source>Phone Number</source>
        <translation>Numer telefonu</translation>
    </message>
    <message>
        <source>Position</source>
        <translation>Stanowisko</translation>
    </message>
    <message>
        <source>QV Number</source>
        <translation>Numer QV</translation>
    </message>
    <message>
        <source>User has access permissions to contacts:</source>
        <translation>Użytkownik ma uprawnienia do kontaktów:</translation>
    </message>
    <message>
        <source>User has administrator privileges (can manage users)</source>
        <translation>Użytkownik ma uprawnienia administratora (może zarządzać użytkownikami)</translation>
    </message>
    <message>
        <source>A new password has been sent via SMS to the user&apos;s phone number</source>
        <translation>Nowe hasło zostało przesłane w wiadomości SMS na numer telefonu użytkownika</translation>
    </message>
    <message>
        <source>Reset password</source>
        <translation>Zresetuj hasło</translation>
    </message>
    <message>
        <source>Resend link</source>
        <translation>Wyślij link ponownie</translation>
    </message>
    <message>
        <source>Delete account</source>
        <translation>Skasuj konto</translation>
    </message>
    <message>
        <source>Save changes</source>
        <translation>Zapisz zmiany</translation>
    </message>
</context>
<context>
    <name>EntitlementsPicker</name>
    <message>
        <source>same as group</source>
        <translation>takie jak grupa</translation>
    </message>
    <message>
        <source>specific</source>
        <translation>szczególne</translation>
    </message>
    <message>
        <source>Groups to contact:</source>
        <translation>Grupy do kontaktu:</translation>
    </message>
</context>
<context>
    <name>GroupActionsMenu</name>
    <message>
        <source>Manage groups</source>
        <translation>Zarządzaj grupami</translation>
    </message>
    <message>
        <source>Add Subgroup</source>
        <translation>Dodaj podgrupę</translation>
    </message>
    <message>
        <source>Add User</source>
        <translation>Dodaj użytkownika</translation>
    </message>
    <message>
        <source>Permissions</source>
        <translation>Uprawnienia</translation>
    </message>
    <message>
        <source>Rename</source>
        <translation>Zmień nazwę</translation>
    </message>
    <message>
        <source>Delete</source>
        <translation>Usuń</translation>
    </message>
</context>
<context>
    <name>GroupEndingTile</name>
    <message>
        <source>Add another person</source>
        <translation>Dodaj kolejną osobę</translation>
    </message>
    <message>
        <source>New Group</source>
        <translation>Nowa grupa</translation>
    </message>
</context>
<context>
    <name>GroupPermissionsDialog</name>
    <message>
        <source>Group Permissions</source>
        <translation>Uprawnienia grupy</translation>
    </message>
    <message>
        <source>Group: </source>
        <translation>Grupa: </translation>
    </message>
    <message>
        <source>Users in this group can contact:</source>
        <translation>Użytkownicy tej grupy mogą kontaktować się z:</translation>
    </message>
    <message>
        <source>Everyone</source>
        <translation>Wszyscy</translation>
    </message>
    <message>
        <source>Selected groups</source>
        <translation>Wybrane grupy</translation>
    </message>
    <message>
        <source>Groups to contact: </source>
        <translation>Grupy do kontaktu: </translation>
    </message>
    <message>
        <source>Something went wrong, try again.</source>
        <translation>Coś poszło nie tak, spróbuj ponownie.</translation>
    </message>
    <message>
        <source>Save changes</source>
        <translation>Zapisz zmiany</translation>
    </message>
</context>
<context>
    <name>GroupTile</name>
    <message>
        <source>Manage groups</source>
        <translation>Zarządzaj grupami</translation>
    </message>
</context>
<context>
    <name>InvitedUserForm</name>
    <message>
        <source>QV Number</source>
        <translation>Numer QV</translation>
    </message>
    <message>
        <source>User with QV number: %1 has been invited to the organization</source>
        <translation>Użytkownik o numerze QV: %1 został zaproszony do organizacji</translation>
    </message>
    <message>
        <source>Account activation instructions will be sent to the user at the provided QV number</source>
        <translation>Instrukcja aktywacji konta zostanie przesłana użytkownikowi na podany numer QV</translation>
    </message>
    <message>
        <source>Invite</source>
        <translation>Zaproś</translation>
    </message>
</context>
<context>
    <name>NewUserForm</name>
    <message>
        <source>First name</source>
        <translation>Imię</translation>
    </message>
    <message>
        <source>Last name</source>
        <translation>Nazwisko</translation>
    </message>
    <message>
        <source>Email</source>
        <translation>E-mail</translation>
    </message>
    <message>
        <source>Position</source>
        <translation>Stanowisko</translation>
    </message>
    <message>
        <source>Gender &lt;optional&gt;(optional)&lt;/optional&gt;</source>
        <translation>Płeć &lt;optional&gt;(opcjonalnie)&lt;/optional&gt;</translation>
    </message>
    <message>
        <source>Female</source>
        <translation>Kobieta</translation>
    </message>
    <message>
        <source>Male</source>
        <translation>Mężczyzna</translation>
    </message>
    <message>
        <source>User has entitlements to contacts:</source>
        <translation>Użytkownik ma uprawnienia do kontaktów:</translation>
    </message>
    <message>
        <source>User has admin privileges (can manage users)</source>
        <translation>Użytkownik ma uprawnienia administratora (może zarządzać użytkownikami)</translation>
    </message>
    <message>
        <source>Account activation link will be sent to the user at the
provided email address</source>
        <translation>Link aktywacyjny konta zostanie przesłany użytkownikowi na
podany adres email</translation>
    </message>
    <message>
        <source>Create</source>
        <translation>Utwórz</translation>
    </message>
</context>
<context>
    <name>OrganizationLogoAvatar</name>
    <message>
        <source>Organization logo</source>
        <translation>Logo organizacji</translation>
    </message>
</context>
<context>
    <name>PersonFailures</name>
    <message>
        <source>User with the provided number has already joined another organization</source>
        <translation>Użytkownik o podanym numerze dołączył już do innej organizacji</translation>
    </message>
    <message>
        <source>User with the provided QV number does not exist</source>
        <translation>Użytkownik o podanym numerze QV nie istnieje</translation>
    </message>
    <message>
        <source>Failed to reset password</source>
        <translation>Nie udało się zresetować hasła</translation>
    </message>
    <message>
        <source>Failed to remove user</source>
        <translation>Nie udało się usunąć użytkownika</translation>
    </message>
    <message>
        <source>To remove your account, ask another administrator</source>
        <translation>Aby usunąć swoje konto, poproś innego administratora</translation>
    </message>
    <message>
        <source>To remove your administrator privileges, ask another administrator</source>
        <translation>Aby odebrać sobie uprawnienia administratora, poproś innego administratora</translation>
    </message>
    <message>
        <source>Failed to change user data</source>
        <translation>Nie udało się zmienić danych użytkownika</translation>
    </message>
</context>
<context>
    <name>PersonTile</name>
    <message>
        <source>Account blocked</source>
        <translation>Konto zablokowane</translation>
    </message>
</context>
<context>
    <name>RemoveGroupDialog</name>
    <message>
        <source>Remove group</source>
        <translation>Usuń grupę</translation>
    </message>
    <message>
        <source>Failed to remove the group</source>
        <translation>Nie udało się usunąć grupy</translation>
    </message>
    <message>
        <source>Are you sure you want to remove the group</source>
        <translation>Czy na pewno chcesz usunąć grupę</translation>
    </message>
    <message>
        <source>Yes, remove</source>
        <translation>Tak, usuń</translation>
    </message>
</context>
<context>
    <name>RemoveOrganizationDialog</name>
    <message>
        <source>Account deletion</source>
        <translation>Usuwanie konta</translation>
    </message>
    <message>
        <source>Are you sure you want to delete your organization&apos;s administrator account? If you confirm this action, all data on this account will be deleted, especially employee accounts created in Orvo, starting with the number &lt;bold&gt;%1&lt;/bold&gt;</source>
        <translation>Czy na pewno chcesz usunąć konto administratora Twojej organizacji? Jeżeli potwierdzisz tę czynność, to wszystkie dane tego konta zostaną usunięte, a w szczególności konta pracowników założone w Orvo, zaczynające się od numeru &lt;bold&gt;%1&lt;/bold&gt;</translation>
    </message>
    <message>
        <source>Yes, delete account</source>
        <translation>Tak, usuń konto</translation>
    </message>
    <message>
        <source>No, cancel</source>
        <translation>Nie, anuluj</translation>
    </message>
    <message>
        <source>Failed to remove the account</source>
        <translation>Nie udało się usunąć konta</translation>
    </message>
</context>
<context>
    <name>RemoveUserDialog</name>
    <message>
        <source>Remove user</source>
        <translation>Usuń użytkownika</translation>
    </message>
    <message>
        <source>Are you sure you want to remove</source>
        <translation>Czy na pewno chcesz usunąć</translation>
    </message>
    <message>
        <source>This action is irreversible and will permanently delete all data associated with this account, including messages, files, and other information. Once deleted, there will be no possibility of recovering any data or restoring the account.</source>
        <translation>Ta akcja jest nieodwracalna i spowoduje trwałe usunięcie wszystkich danych powiązanych z tym kontem, w tym wiadomości, plików oraz innych informacji. Po usunięciu konta nie będzie możliwości odzyskania żadnych danych ani przywrócenia konta.</translation>
    </message>
    <message>
        <source>Yes, remove</source>
        <translation>Tak, usuń</translation>
    </message>
</context>
<context>
    <name>RenameGroupDialog</name>
    <message>
        <source>Rename</source>
        <translation>Zmień nazwę</translation>
    </message>
    <message>
        <source>Failed to rename group</source>
        <translation>Nie udało się zmienić grupy</translation>
    </message>
    <message>
        <source>Group Name</source>
        <translation>Nazwa grupy</translation>
    </message>
    <message>
        <source>Save Changes</source>
        <translation>Zapisz zmiany</translation>
    </message>
</context>
<context>
    <name>SchemeBoard</name>
    <message>
        <source>Organization scheme</source>
        <translation>Schemat organizacji</translation>
    </message>
</context>
<context>
    <name>SchemeChoicePage</name>
    <message>
        <source>Choose an organization scheme and add users!</source>
        <translation>Wybierz schemat organizacji i dodaj użytkowników!</translation>
    </message>
    <message>
        <source>Does your organization have a specific organizational scheme?
Choose one of the example schemes below, which you can easily modify, and add Users according to your organization&apos;s scheme.
If you don&apos;t need a scheme to start, skip this step to proceed directly to adding Users in the form of a simple contact list.</source>
        <translation>Twoja organizacja ma określony schemat organizacyjny?
Wybierz jeden z poniższych przykładowych schematów, który możesz łatwo zmodyfikować, i dodawaj Użytkowników zgodnie ze schematem Twojej organizacji.
Jeżeli nie potrzebujesz schematu na start, to pomiń ten krok, aby przejść od razu do dodawania Użytkowników w formie prostej listy kontaktów.</translation>
    </message>
    <message>
        <source>Something went wrong, try again.</source>
        <translation>Coś poszło nie tak, spróbuj ponownie.</translation>
    </message>
    <message>
        <source>Skip</source>
        <translation>Pomiń</translation>
    </message>
    <message>
        <source>Next</source>
        <translation>Dalej</translation>
    </message>
</context>
<context>
    <name>SchemeEditorPage</name>
    <message>
        <source>users</source>
        <translation>użytkownicy</translation>
    </message>
    <message numerus="yes">
        <source>%n user(s)</source>
        <translation>
            <numerusform>%n użytkownik</numerusform>
            <numerusform>%n użytkowników</numerusform>
            <numerusform>%n użytkowników</numerusform>
        </translation>
    </message>
    <message>
        <source>Search results: </source>
        <translation>Wyniki wyszukiwania: </translation>
    </message>
    <message>
        <source>Search for a user</source>
        <translation>Wyszukaj użytkownika</translation>
    </message>
    <message>
        <source>User not found</source>
        <translation>Nie znaleziono użytkownika</translation>
    </message>
</context>
<context>
    <name>SchemeTemplates</name>
    <message>
        <source>Jane</source>
        <comment>sample person</comment>
        <translation>Jan</translation>
    </message>
    <message>
        <source>Doe</source>
        <comment>sample person</comment>
        <translation>Kowalski</translation>
    </message>
</context>
<context>
    <name>TemplateCard</name>
    <message>
        <source>Enlarge</source>
        <translation>Powiększ</translation>
    </message>
</context>
<context>
    <name>TemplatePreviewDialog</name>
    <message>
        <source>Below is an example organizational scheme. Once chosen, you&apos;ll have the ability to edit and add users to specific groups.</source>
        <translation>Poniżej jest przykładowy schemat organizacyjny. Po jego wyborze zyskasz możliwość edycji oraz dodawania użytkowników do poszczególnych grup.</translation>
    </message>
</context>
</TS>
