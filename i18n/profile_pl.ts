<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="pl">
<context>
    <name>CityPickerPage</name>
    <message>
        <source>Choose city</source>
        <translation>Wybierz miasto</translation>
    </message>
    <message>
        <source>City</source>
        <translation>Miasto</translation>
    </message>
    <message>
        <source>Clear</source>
        <translation>Wyczyść</translation>
    </message>
</context>
<context>
    <name>DescriptionBox</name>
    <message>
        <source>Set description…</source>
        <translation>Ustaw opis…</translation>
    </message>
</context>
<context>
    <name>DescriptionForm</name>
    <message>
        <source>Your description</source>
        <translation>Twój opis</translation>
    </message>
    <message>
        <source>Clear</source>
        <translation>Wyczyść</translation>
    </message>
</context>
<context>
    <name>EditProfileAnswers</name>
    <message>
        <source>Cancel</source>
        <translation>Anuluj</translation>
    </message>
    <message>
        <source>Save</source>
        <translation>Zapisz</translation>
    </message>
</context>
<context>
    <name>EditProfileDialog</name>
    <message>
        <source>Edit profile</source>
        <translation>Edytuj profil</translation>
    </message>
</context>
<context>
    <name>EditProfileForm</name>
    <message>
        <source>Name</source>
        <translation>Imię</translation>
    </message>
    <message>
        <source>Surname</source>
        <translation>Nazwisko</translation>
    </message>
    <message>
        <source>Date of birth</source>
        <translation>Data urodzenia</translation>
    </message>
    <message>
        <source>Choose date</source>
        <translation>Wybierz datę</translation>
    </message>
    <message>
        <source>City</source>
        <translation>Miejscowość</translation>
    </message>
    <message>
        <source>Company data</source>
        <translation>Dane firmowe</translation>
    </message>
    <message>
        <source>You can&apos;t edit company data</source>
        <translation>Nie możesz edytować danych firmowych</translation>
    </message>
    <message>
        <source>Email</source>
        <translation>E-mail</translation>
    </message>
    <message>
        <source>QV number</source>
        <translation>Nr QV</translation>
    </message>
    <message>
        <source>Phone number</source>
        <translation>Numer telefonu</translation>
    </message>
    <message>
        <source>Public contact data &lt;optional&gt;(Optional)&lt;/optional&gt;</source>
        <translation>Dane kontaktowe publiczne &lt;optional&gt;(Opcjonalne)&lt;/optional&gt;</translation>
    </message>
    <message>
        <source>Add information</source>
        <translation>Dodaj informacje</translation>
    </message>
    <message>
        <source>Data has been changed</source>
        <translation>Udało się zmienić dane</translation>
    </message>
    <message>
        <source>Something went wrong, please try again.</source>
        <translation>Coś poszło nie tak, spróbuj ponownie.</translation>
    </message>
    <message>
        <source>City</source>
        <comment>on a phone</comment>
        <translation>Miasto</translation>
    </message>
    <message>
        <source>Choose city</source>
        <translation>Wybierz miasto</translation>
    </message>
</context>
<context>
    <name>EditProfilePage</name>
    <message>
        <source>Edit profile</source>
        <translation>Edytuj profil</translation>
    </message>
</context>
<context>
    <name>MyProfileHeader</name>
    <message>
        <source>Your profile</source>
        <translation>Twój profil</translation>
    </message>
    <message>
        <source>QVwallet</source>
        <translation>QVwallet</translation>
    </message>
    <message>
        <source>Edit profile</source>
        <translation>Edytuj profil</translation>
    </message>
    <message>
        <source>Position:</source>
        <translation>Stanowisko:</translation>
    </message>
    <message>
        <source>Group:</source>
        <translation>Grupa:</translation>
    </message>
</context>
<context>
    <name>MyProfileSections</name>
    <message>
        <source>Contact Information</source>
        <translation>Dane kontaktowe</translation>
    </message>
    <message>
        <source>(Corporate)</source>
        <translation>(Firmowe)</translation>
    </message>
    <message>
        <source>Phone number:</source>
        <translation>Nr telefonu:</translation>
    </message>
    <message>
        <source>Email:</source>
        <translation>E-mail:</translation>
    </message>
    <message>
        <source>QV number:</source>
        <translation>Nr QV:</translation>
    </message>
    <message>
        <source>Public contact information</source>
        <translation>Dane kontaktowe publiczne</translation>
    </message>
    <message>
        <source>Additional information</source>
        <translation>Dodatkowe informacje</translation>
    </message>
    <message>
        <source>Date of birth:</source>
        <translation>Data urodzenia:</translation>
    </message>
    <message>
        <source>Gender:</source>
        <translation>Płeć:</translation>
    </message>
    <message>
        <source>Male</source>
        <translation>Mężczyzna</translation>
    </message>
    <message>
        <source>Female</source>
        <translation>Kobieta</translation>
    </message>
    <message>
        <source>Prefer not to say</source>
        <translation>Nie chcę podać</translation>
    </message>
    <message>
        <source>City:</source>
        <translation>Miasto:</translation>
    </message>
    <message>
        <source>Password:</source>
        <translation>Hasło:</translation>
    </message>
    <message>
        <source>To change the password, enter the current password, then type a new one.</source>
        <translation>Aby zmienić hasło, podaj aktualne hasło, później wpisz nowe</translation>
    </message>
    <message>
        <source>Current password</source>
        <translation>Aktualne hasło</translation>
    </message>
    <message>
        <source>Change password</source>
        <translation>Zmień hasło</translation>
    </message>
    <message>
        <source>Account deletion</source>
        <translation>Usuwanie konta</translation>
    </message>
    <message>
        <source>&lt;bold&gt;IMPORTANT:&lt;/bold&gt; Deleting your account is irreversible, all data
will be lost forever!</source>
        <translation>&lt;bold&gt;WAŻNE:&lt;/bold&gt; Usuwanie konta jest nieodwracalne, wszystkie dane
zostaną bezpowrotnie utracone!</translation>
    </message>
    <message>
        <source>Delete admin account</source>
        <translation>Usuń konto administratora</translation>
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
    <name>OwnStatusPanel</name>
    <message>
        <source>Close</source>
        <translation>Zamknij</translation>
    </message>
    <message>
        <source>Your status</source>
        <translation>Twój status</translation>
    </message>
    <message>
        <source>Set description…</source>
        <translation>Ustaw opis…</translation>
    </message>
</context>
<context>
    <name>PhoneMyProfilePage</name>
    <message>
        <source>Your profile</source>
        <translation>Twój profil</translation>
    </message>
    <message>
        <source>Edit profile</source>
        <translation>Edytuj profil</translation>
    </message>
    <message>
        <source>QVwallet</source>
        <translation>QVwallet</translation>
    </message>
    <message>
        <source>Position:</source>
        <translation>Stanowisko:</translation>
    </message>
    <message>
        <source>Group:</source>
        <translation>Grupa:</translation>
    </message>
</context>
<context>
    <name>PhoneWelcomeHeader</name>
    <message>
        <source>Welcome %1</source>
        <translation>Witaj %1</translation>
    </message>
</context>
<context>
    <name>PhotoEditor</name>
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
        <source>Save</source>
        <translation>Zapisz</translation>
    </message>
</context>
<context>
    <name>SetDescriptionSheet</name>
    <message>
        <source>Set description</source>
        <translation>Ustaw opis</translation>
    </message>
    <message>
        <source>characters</source>
        <translation>znaków</translation>
    </message>
    <message>
        <source>Set</source>
        <translation>Ustaw</translation>
    </message>
</context>
<context>
    <name>StatusPickerMenu</name>
    <message>
        <source>Your status</source>
        <translation>Twój status</translation>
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
