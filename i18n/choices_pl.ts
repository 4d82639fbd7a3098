<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="pl">
<context>
    <name>GenderField</name>
    <message>
        <source>Gender &lt;optional&gt;(Optional)&lt;/optional&gt;</source>
        <translation>Płeć &lt;optional&gt;(Opcjonalnie)&lt;/optional&gt;</translation>
    </message>
    <message>
        <source>Woman</source>
        <translation>Kobieta</translation>
    </message>
    <message>
        <source>Man</source>
        <translation>Mężczyzna</translation>
    </message>
    <message>
        <source>Other</source>
        <translation>Inna</translation>
    </message>
</context>
<context>
    <name>SelectionTreeRow</name>
    <message>
        <source>Expanded</source>
        <translation>Rozwinięta</translation>
    </message>
    <message>
        <source>Collapsed</source>
        <translation>Zwinięta</translation>
    </message>
</context>
<context>
    <name>ServiceConsents</name>
    <message>
        <source>I declare that I have read the &lt;bold-link&gt;Terms and Conditions&lt;/bold-link&gt; of the service and agree to the processing of my personal data by Harlowe S.A. to the extent necessary for the provision of services defined in the Terms</source>
        <translation>Oświadczam, że zapoznałem/am się z &lt;bold-link&gt;Regulaminem&lt;/bold-link&gt; serwisu i wyrażam zgodę na przetwarzanie moich danych osobowych przez Harlowe S.A. w celu i zakresie niezbędnym do świadczenia usług zdefiniowanych w Regulaminie</translation>
    </message>
    <message>
        <source>I declare that I have read and accept the &lt;bold-link&gt;Privacy Policy&lt;/bold-link&gt;</source>
        <translation>Oświadczam, że zapoznałem/am się i akceptuję &lt;bold-link&gt;Politykę Prywatności&lt;/bold-link&gt;</translation>
    </message>
    <message>
        <source>I consent to receiving marketing and commercial information from Harlowe S.A. at my email address &lt;optional&gt;(Optional)&lt;/optional&gt;</source>
        <translation>Wyrażam zgodę na przesyłanie na mój adres e-mail, informacji marketingowo-handlowych od Harlowe S.A. &lt;optional&gt;(Opcjonalnie)&lt;/optional&gt;</translation>
    </message>
</context>
</TS>
