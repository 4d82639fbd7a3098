<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="pl">
<context>
    <name>AppExitConfirmationDialog</name>
    <message>
        <source>Are you sure you want to close the app?</source>
        <translation>Czy na pewno chcesz zamknąć aplikację?</translation>
    </message>
    <message>
        <source>Your call will end.</source>
        <translation>Trwające połączenie zostanie zakończone.</translation>
    </message>
    <message>
        <source>Cancel</source>
        <translation>Anuluj</translation>
    </message>
    <message>
        <source>Close</source>
        <translation>Zamknij</translation>
    </message>
</context>
<context>
    <name>Application</name>
    <message>
        <source>Orvo can&apos;t save its files in the folder “%1”. Make sure that you may write there and that the disk isn&apos;t full, then start Orvo again.</source>
        <translation>Orvo nie może zapisać plików w folderze „%1”. Sprawdź, czy masz prawo zapisu w tym miejscu i czy dysk nie jest pełny, a potem uruchom Orvo ponownie.</translation>
    </message>
    <message>
        <source>Orvo couldn&apos;t start. Please try again.</source>
        <translation>Nie udało się uruchomić Orvo. Spróbuj ponownie.</translation>
    </message>
</context>
<context>
    <name>DialogFallback</name>
    <message>
        <source>This can&apos;t be shown.</source>
        <translation>Nie można tego wyświetlić.</translation>
    </message>
    <message>
        <source>Close</source>
        <translation>Zamknij</translation>
    </message>
</context>
<context>
    <name>InvalidNumberPage</name>
    <message>
        <source>Invalid QV number</source>
        <translation>Nieprawidłowy numer QV</translation>
    </message>
</context>
<context>
    <name>MainNavigationBar</name>
    <message>
        <source>Conversations</source>
        <translation>Rozmowy</translation>
    </message>
</context>
<context>
    <name>NavigationDrawerMenu</name>
    <message>
        <source>Menu</source>
        <translation>Menu</translation>
    </message>
    <message>
        <source>Conversations</source>
        <translation>Rozmowy</translation>
    </message>
    <message>
        <source>Contacts</source>
        <translation>Kontakty</translation>
    </message>
    <message>
        <source>Your Profile</source>
        <translation>Twój profil</translation>
    </message>
    <message>
        <source>Settings</source>
        <translation>Ustawienia</translation>
    </message>
    <message>
        <source>Help</source>
        <translation>Pomoc</translation>
    </message>
    <message>
        <source>Sign Out</source>
        <translation>Wyloguj</translation>
    </message>
</context>
<context>
    <name>NavigationRailLinks</name>
    <message>
        <source>Your Package</source>
        <translation>Twój pakiet</translation>
    </message>
    <message>
        <source>Your Team</source>
        <translation>Twój zespół</translation>
    </message>
    <message>
        <source>QV Offer</source>
        <translation>Oferta QV</translation>
    </message>
</context>
<context>
    <name>OwnFileDialog</name>
    <message>
        <source>Open</source>
        <translation>Otwórz</translation>
    </message>
    <message>
        <source>Cancel</source>
        <translation>Anuluj</translation>
    </message>
    <message>
        <source>All files (*)</source>
        <translation>Wszystkie pliki (*)</translation>
    </message>
    <message>
        <source>Choose a file</source>
        <translation>Wybierz plik</translation>
    </message>
</context>
<context>
    <name>PageFallback</name>
    <message>
        <source>This page can&apos;t be shown.</source>
        <translation>Nie można wyświetlić tej strony.</translation>
    </message>
    <message>
        <source>Conversations</source>
        <translation>Rozmowy</translation>
    </message>
</context>
<context>
    <name>PhoneShell</name>
    <message>
        <source>Menu</source>
        <translation>Menu</translation>
    </message>
</context>
<context>
    <name>StartUpFailure</name>
    <message>
        <source>Close</source>
        <translation>Zamknij</translation>
    </message>
</context>
<context>
    <name>TrayIcon</name>
    <message>
        <source>Close</source>
        <translation>Zamknij</translation>
    </message>
    <message>
        <source>Quit Orvo</source>
        <translation>Zakończ Orvo</translation>
    </message>
    <message>
        <source>Show Orvo</source>
        <translation>Pokaż Orvo</translation>
    </message>
</context>
<context>
    <name>TroubleNotice</name>
    <message>
        <source>No connection. Orvo is reconnecting…</source>
        <translation>Brak połączenia. Orvo łączy się ponownie…</translation>
    </message>
    <message>
        <source>New messages can&apos;t be saved. Is the disk full?</source>
        <translation>Nie można zapisać nowych wiadomości. Czy dysk jest pełny?</translation>
    </message>
</context>
<context>
    <name>UnsavedChangesDialog</name>
    <message>
        <source>Your changes aren&apos;t saved.</source>
        <translation>Zmiany nie zostały zapisane.</translation>
    </message>
    <message>
        <source>Discard changes</source>
        <translation>Porzuć zmiany</translation>
    </message>
    <message>
        <source>Keep editing</source>
        <translation>Edytuj dalej</translation>
    </message>
</context>
</TS>
