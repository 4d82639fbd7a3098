<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="pl">
<context>
    <name>AwakeScreenCubit</name>
    <message>
        <source>A call is in progress.</source>
        <translation>Trwa połączenie.</translation>
    </message>
</context>
<context>
    <name>BackToCallBar</name>
    <message>
        <source>Back to Call</source>
        <translation>Wróć do połączenia</translation>
    </message>
</context>
<context>
    <name>CallControlBar</name>
    <message>
        <source>Device settings</source>
        <translation>Ustawienia urządzeń</translation>
    </message>
    <message>
        <source>Camera</source>
        <translation>Kamera</translation>
    </message>
    <message>
        <source>Microphone</source>
        <translation>Mikrofon</translation>
    </message>
    <message>
        <source>Speaker</source>
        <translation>Głośnik</translation>
    </message>
    <message>
        <source>Participants</source>
        <translation>Uczestnicy</translation>
    </message>
    <message>
        <source>Close call screen</source>
        <translation>Zamknij ekran połączenia</translation>
    </message>
    <message>
        <source>Open call screen</source>
        <translation>Otwórz ekran połączenia</translation>
    </message>
</context>
<context>
    <name>CallFailureNotice</name>
    <message>
        <source>No camera</source>
        <translation>Brak kamery</translation>
    </message>
    <message>
        <source>No microphone</source>
        <translation>Brak mikrofonu</translation>
    </message>
    <message>
        <source>Something went wrong, try again.</source>
        <translation>Coś poszło nie tak, spróbuj ponownie.</translation>
    </message>
    <message>
        <source>No connection. Orvo is reconnecting…</source>
        <translation>Brak połączenia. Orvo łączy się ponownie…</translation>
    </message>
    <message>
        <source>This desktop can&apos;t share its screen.</source>
        <translation>To środowisko pulpitu nie pozwala udostępniać ekranu.</translation>
    </message>
</context>
<context>
    <name>CallInProgressBanner</name>
    <message>
        <source>Failed to open call, it may have already ended.</source>
        <translation>Nie udało się otworzyć połączenia, prawdopodobnie zostało ono już zakończone.</translation>
    </message>
    <message>
        <source>Open call</source>
        <translation>Otwórz połączenie</translation>
    </message>
    <message>
        <source>Back to Call</source>
        <translation>Wróć do połączenia</translation>
    </message>
    <message>
        <source>Call in Progress</source>
        <translation>Trwa połączenie</translation>
    </message>
</context>
<context>
    <name>CallSettingsPanel</name>
    <message>
        <source>Settings</source>
        <translation>Ustawienia</translation>
    </message>
    <message>
        <source>Close</source>
        <translation>Zamknij</translation>
    </message>
    <message>
        <source>Camera</source>
        <translation>Kamera</translation>
    </message>
    <message>
        <source>Microphone</source>
        <translation>Mikrofon</translation>
    </message>
    <message>
        <source>Speaker</source>
        <translation>Głośnik</translation>
    </message>
</context>
<context>
    <name>ChatHeaderButton</name>
    <message>
        <source>Open</source>
        <translation>Otwórz</translation>
    </message>
</context>
<context>
    <name>CompactCallControlBar</name>
    <message>
        <source>Orvo has not received access to the camera. To enable access, tap Settings and turn on Camera.</source>
        <translation>Orvo nie otrzymało dostępu do aparatu. Aby włączyć dostęp, stuknij Ustawienia i włącz Aparat.</translation>
    </message>
    <message>
        <source>Orvo has not received access to the microphone. To enable access, tap Settings and turn on Microphone.</source>
        <translation>Orvo nie otrzymało dostępu do mikrofonu. Aby włączyć dostęp, stuknij Ustawienia i włącz Mikrofon.</translation>
    </message>
    <message>
        <source>Hang up</source>
        <translation>Rozłącz</translation>
    </message>
    <message>
        <source>Participants</source>
        <translation>Uczestnicy</translation>
    </message>
    <message>
        <source>Device settings</source>
        <translation>Ustawienia urządzeń</translation>
    </message>
</context>
<context>
    <name>DeviceMenuSection</name>
    <message>
        <source>Front camera</source>
        <translation>Kamera przednia</translation>
    </message>
    <message>
        <source>Back camera</source>
        <translation>Kamera tylna</translation>
    </message>
    <message>
        <source>None</source>
        <comment>no device</comment>
        <translation>Brak</translation>
    </message>
</context>
<context>
    <name>DeviceSwitch</name>
    <message>
        <source>Camera</source>
        <translation>Kamera</translation>
    </message>
    <message>
        <source>Microphone</source>
        <translation>Mikrofon</translation>
    </message>
</context>
<context>
    <name>GridPager</name>
    <message>
        <source>Previous page</source>
        <translation>Poprzednia strona</translation>
    </message>
    <message>
        <source>Next page</source>
        <translation>Następna strona</translation>
    </message>
</context>
<context>
    <name>IncomingCallDialog</name>
    <message>
        <source>Incoming call</source>
        <translation>Przychodzące połączenie</translation>
    </message>
    <message>
        <source>invites you to a video call</source>
        <translation>zaprasza Cię do rozmowy wideo</translation>
    </message>
    <message>
        <source>invite you to a video call</source>
        <translation>zapraszają Cię do rozmowy wideo</translation>
    </message>
    <message>
        <source>Failed to join the call, it may have already ended.</source>
        <translation>Nie udało się dołączyć do połączenia, prawdopodobnie zostało ono już zakończone.</translation>
    </message>
    <message>
        <source>Decline</source>
        <translation>Odrzuć</translation>
    </message>
    <message>
        <source>Join</source>
        <translation>Dołącz</translation>
    </message>
    <message>
        <source>By joining the conversation, you will automatically leave the current call.</source>
        <translation>Dołączając do rozmowy, automatycznie opuścisz aktualnie trwające połączenie.</translation>
    </message>
</context>
<context>
    <name>LeaveCallDialog</name>
    <message>
        <source>Leave ongoing call</source>
        <translation>Opuść trwające połączenie</translation>
    </message>
    <message>
        <source>Yes, leave</source>
        <translation>Tak, opuść</translation>
    </message>
</context>
<context>
    <name>MeetingBar</name>
    <message>
        <source>Hang up</source>
        <translation>Rozłącz</translation>
    </message>
</context>
<context>
    <name>MutedMark</name>
    <message>
        <source>Microphone off</source>
        <translation>Mikrofon wyłączony</translation>
    </message>
</context>
<context>
    <name>PhoneMeetingPage</name>
    <message>
        <source>Back to Chat</source>
        <translation>Wróć do chatu</translation>
    </message>
</context>
<context>
    <name>PinButton</name>
    <message>
        <source>Unpin %1</source>
        <translation>Odepnij: %1</translation>
    </message>
    <message>
        <source>Pin %1</source>
        <translation>Przypnij: %1</translation>
    </message>
</context>
<context>
    <name>PinnedScreenChoiceDialog</name>
    <message>
        <source>Select the screen you want to pin</source>
        <translation>Wybierz ekran, który chcesz przypiąć</translation>
    </message>
    <message>
        <source>Cancel</source>
        <translation>Anuluj</translation>
    </message>
    <message>
        <source>Select</source>
        <translation>Wybierz</translation>
    </message>
</context>
<context>
    <name>ScreenShareArea</name>
    <message>
        <source>You are sharing your screen</source>
        <translation>Ty udostępniasz ekran</translation>
    </message>
    <message>
        <source>%1 is sharing screen</source>
        <translation>%1 udostępnia ekran</translation>
    </message>
    <message>
        <source>Stop sharing</source>
        <translation>Zakończ udostępnianie</translation>
    </message>
    <message>
        <source>Select another shared screen</source>
        <translation>Wybierz inny udostępniany ekran</translation>
    </message>
</context>
<context>
    <name>ScreenShareSourcePicker</name>
    <message>
        <source>Select what you want to share</source>
        <translation>Wybierz, co chcesz udostępnić</translation>
    </message>
    <message>
        <source>Window</source>
        <translation>Okno</translation>
    </message>
    <message>
        <source>Screen</source>
        <translation>Ekran</translation>
    </message>
    <message>
        <source>Screen %1</source>
        <translation>Ekran %1</translation>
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
        <source>Share</source>
        <translation>Udostępnij</translation>
    </message>
</context>
<context>
    <name>ShareScreenButton</name>
    <message>
        <source>Share screen</source>
        <translation>Udostępnij ekran</translation>
    </message>
</context>
<context>
    <name>StartCallAction</name>
    <message>
        <source>Failed to start call.</source>
        <translation>Nie udało się rozpocząć połączenia.</translation>
    </message>
    <message>
        <source>Start call</source>
        <translation>Rozpocznij połączenie</translation>
    </message>
    <message>
        <source>Call</source>
        <translation>Zadzwoń</translation>
    </message>
    <message>
        <source>Leave call</source>
        <translation>Opuść połączenie</translation>
    </message>
</context>
<context>
    <name>StayAwakeInCalls</name>
    <message>
        <source>A call is in progress.</source>
        <translation>Trwa połączenie.</translation>
    </message>
</context>
</TS>
