<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="pl">
<context>
    <name>AttachButton</name>
    <message>
        <source>Media type</source>
        <translation>Typ multimediów</translation>
    </message>
    <message>
        <source>Camera</source>
        <translation>Aparat</translation>
    </message>
    <message>
        <source>Photo</source>
        <translation>Zdjęcie</translation>
    </message>
    <message>
        <source>Video recording</source>
        <translation>Nagranie wideo</translation>
    </message>
    <message>
        <source>Choose document</source>
        <translation>Wybierz dokument</translation>
    </message>
    <message>
        <source>Attach file</source>
        <translation>Załącz plik</translation>
    </message>
    <message>
        <source>Choose from files</source>
        <translation>Wybierz z plików</translation>
    </message>
    <message>
        <source>Choose photo or video</source>
        <translation>Wybierz zdjęcie lub wideo</translation>
    </message>
</context>
<context>
    <name>AttachMediaCubit</name>
    <message>
        <source>Choose from files</source>
        <translation>Wybierz z plików</translation>
    </message>
    <message>
        <source>Photos and videos</source>
        <translation>Zdjęcia i filmy</translation>
    </message>
    <message>
        <source>Choose photo or video</source>
        <translation>Wybierz zdjęcie lub wideo</translation>
    </message>
</context>
<context>
    <name>AttachmentActions</name>
    <message>
        <source>File has been saved</source>
        <translation>Plik został zapisany</translation>
    </message>
    <message>
        <source>File has been copied</source>
        <translation>Plik został skopiowany</translation>
    </message>
    <message>
        <source>Link has been copied</source>
        <translation>Link został skopiowany</translation>
    </message>
    <message>
        <source>Download</source>
        <translation>Pobierz</translation>
    </message>
    <message>
        <source>Copy link</source>
        <translation>Skopiuj link</translation>
    </message>
</context>
<context>
    <name>AttachmentOptionsMenu</name>
    <message>
        <source>File has been saved</source>
        <translation>Plik został zapisany</translation>
    </message>
    <message>
        <source>Download</source>
        <translation>Pobierz</translation>
    </message>
    <message>
        <source>Copy link</source>
        <translation>Skopiuj link</translation>
    </message>
    <message>
        <source>File has been copied</source>
        <translation>Plik został skopiowany</translation>
    </message>
    <message>
        <source>Link has been copied</source>
        <translation>Link został skopiowany</translation>
    </message>
    <message>
        <source>File options</source>
        <translation>Opcje pliku</translation>
    </message>
    <message>
        <source>Link options</source>
        <translation>Opcje linku</translation>
    </message>
</context>
<context>
    <name>CameraPage</name>
    <message>
        <source>Orvo has not received access to video recording. To enable access, tap Settings and turn on Camera and Microphone.</source>
        <translation>Orvo nie otrzymało dostępu do nagrywania wideo. Aby włączyć dostęp, stuknij Ustawienia i włącz Aparat i Mikrofon.</translation>
    </message>
    <message>
        <source>Orvo has not received access to the camera. To enable access, tap Settings and turn on Camera.</source>
        <translation>Orvo nie otrzymało dostępu do aparatu. Aby włączyć dostęp, stuknij Ustawienia i włącz Aparat.</translation>
    </message>
    <message>
        <source>Video recording</source>
        <translation>Nagranie wideo</translation>
    </message>
    <message>
        <source>Photo</source>
        <translation>Zdjęcie</translation>
    </message>
    <message>
        <source>Something went wrong, try again.</source>
        <translation>Coś poszło nie tak, spróbuj ponownie.</translation>
    </message>
    <message>
        <source>Back</source>
        <translation>Wróć</translation>
    </message>
    <message>
        <source>Take photo</source>
        <translation>Zrób zdjęcie</translation>
    </message>
    <message>
        <source>Stop and send</source>
        <translation>Zakończ i wyślij</translation>
    </message>
    <message>
        <source>Start recording</source>
        <translation>Rozpocznij nagrywanie</translation>
    </message>
</context>
<context>
    <name>ClipboardSendConfirmDialog</name>
    <message>
        <source>Clipboard</source>
        <translation>Schowek</translation>
    </message>
    <message>
        <source>Confirm sending clipboard content:</source>
        <translation>Potwierdzenie wysłania zawartości schowka:</translation>
    </message>
    <message>
        <source>Cancel</source>
        <translation>Anuluj</translation>
    </message>
    <message>
        <source>Send</source>
        <translation>Wyślij</translation>
    </message>
</context>
<context>
    <name>ImageViewerDialog</name>
    <message>
        <source>Close</source>
        <translation>Zamknij</translation>
    </message>
</context>
<context>
    <name>MediaViewer</name>
    <message>
        <source>Close</source>
        <translation>Zamknij</translation>
    </message>
</context>
</TS>
