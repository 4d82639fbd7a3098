<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="pl">
<context>
    <name>MyProfilePage</name>
    <message>
        <source>Password:</source>
        <translation>Hasło:</translation>
    </message>
    <message>
        <source>To change the password, enter the current password, then type a new one.</source>
        <translation>Aby zmienić hasło podaj aktualne hasło, później wpisz nowe</translation>
    </message>
    <message>
        <source>Current password</source>
        <translation>Aktualne hasło</translation>
    </message>
    <message>
        <source>Change password</source>
        <translation>Zmień hasło</translation>
    </message>
</context>
<context>
    <name>OwnStatusChooser</name>
    <message>
        <source>Your status</source>
        <translation>Twój status</translation>
    </message>
</context>
<context>
    <name>PhotoEditorDialog</name>
    <message>
        <source>Edit organization logo</source>
        <translation>Edytowanie logo organizacji</translation>
    </message>
    <message>
        <source>Edit profile photo</source>
        <translation>Edytowanie zdjęcia profilowego</translation>
    </message>
    <message>
        <source>Something went wrong, try again.</source>
        <translation>Coś poszło nie tak, spróbuj ponownie.</translation>
    </message>
    <message>
        <source>Cancel</source>
        <translation>Anuluj</translation>
    </message>
    <message>
        <source>Choose</source>
        <translation>Wybierz</translation>
    </message>
</context>
<context>
    <name>PhotoMenu</name>
    <message>
        <source>Choose photo</source>
        <translation>Wybierz zdjęcie</translation>
    </message>
    <message>
        <source>Cannot open photo</source>
        <translation>Nie można otworzyć zdjęcia</translation>
    </message>
    <message>
        <source>Delete photo</source>
        <translation>Usuń zdjęcie</translation>
    </message>
    <message>
        <source>Something went wrong, try again.</source>
        <translation>Coś poszło nie tak, spróbuj ponownie.</translation>
    </message>
    <message>
        <source>Edit organization logo</source>
        <translation>Edytowanie logo organizacji</translation>
    </message>
    <message>
        <source>Edit profile photo</source>
        <translation>Edytowanie zdjęcia profilowego</translation>
    </message>
    <message>
        <source>Pictures</source>
        <translation>Obrazy</translation>
    </message>
</context>
<context>
    <name>SetDescriptionDialog</name>
    <message>
        <source>Set description</source>
        <translation>Ustaw opis</translation>
    </message>
    <message>
        <source>Your description</source>
        <translation>Twój opis</translation>
    </message>
    <message>
        <source>Clear</source>
        <translation>Wyczyść</translation>
    </message>
    <message>
        <source>Save</source>
        <translation>Zapisz</translation>
    </message>
</context>
<context>
    <name>UserMenu</name>
    <message>
        <source>Your menu</source>
        <translation>Twoje menu</translation>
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
    <message>
        <source>Set description…</source>
        <translation>Ustaw opis…</translation>
    </message>
</context>
<context>
    <name>WalletQrDialog</name>
    <message>
        <source>QVwallet</source>
        <translation>QVwallet</translation>
    </message>
    <message>
        <source>If you want to fund my wallet, scan this QR code with your banking app or from within your own QVwallet.</source>
        <translation>Jeśli chcesz zasilić mój portfel, zeskanuj ten QR kod w Twojej aplikacji bankowej lub z poziomu Twojego własnego QVwallet.</translation>
    </message>
    <message>
        <source>QR code of the wallet</source>
        <translation>Kod QR portfela</translation>
    </message>
</context>
</TS>
