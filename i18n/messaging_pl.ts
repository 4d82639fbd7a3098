<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="pl">
<context>
    <name>SessionFailures</name>
    <message>
        <source>Failed to log in. Please try again later.</source>
        <translation>Nie udało się zalogować. Spróbuj ponownie później.</translation>
    </message>
    <message>
        <source>Your session has ended. Please sign in again.</source>
        <translation>Twoja sesja się zakończyła. Zaloguj się ponownie.</translation>
    </message>
    <message>
        <source>Orvo can&apos;t reach this computer&apos;s keyring. Unlock it and sign in again.</source>
        <translation>Orvo nie ma dostępu do bazy kluczy tego komputera. Odblokuj ją i zaloguj się ponownie.</translation>
    </message>
    <message>
        <source>Orvo can&apos;t open your data on this computer. Make sure that the disk isn&apos;t full, then sign in again.</source>
        <translation>Orvo nie może otworzyć Twoich danych na tym komputerze. Sprawdź, czy dysk nie jest pełny, i zaloguj się ponownie.</translation>
    </message>
</context>
</TS>
