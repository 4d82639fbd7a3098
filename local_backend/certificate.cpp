#include "certificate.h"

#include <QFile>
#include <QProcess>
#include <QSslCertificate>
#include <QSslKey>

using namespace Qt::StringLiterals;

QSslConfiguration certificateIn(const QString& folder)
{
    const auto certificate = folder + u"/certificate.pem"_s;
    const auto key = folder + u"/key.pem"_s;
    // A certificate that was written to a full disk is empty.
    const auto isMissing = [&] { return QSslCertificate::fromPath(certificate).isEmpty(); };
    if (isMissing()) {
        QProcess openssl;
        openssl.start(u"openssl"_s,
            {u"req"_s, u"-x509"_s, u"-newkey"_s, u"ec"_s, u"-pkeyopt"_s,
                u"ec_paramgen_curve:prime256v1"_s, u"-nodes"_s, u"-days"_s, u"3650"_s, u"-subj"_s,
                u"/CN=Orvo local back end"_s, u"-addext"_s,
                u"subjectAltName=IP:127.0.0.1,DNS:localhost"_s, u"-keyout"_s, key, u"-out"_s,
                certificate});
        if (!openssl.waitForFinished() || openssl.exitCode() != 0 || isMissing()) {
            qFatal("No certificate could be written to %ls. Is the disk full?\n%s",
                qUtf16Printable(certificate), openssl.readAllStandardError().constData());
        }
    }

    QFile keyFile(key);
    if (!keyFile.open(QFile::ReadOnly))
        qFatal("%ls can't be read", qUtf16Printable(key));
    auto configuration = QSslConfiguration::defaultConfiguration();
    configuration.setLocalCertificateChain(QSslCertificate::fromPath(certificate));
    configuration.setPrivateKey(QSslKey(&keyFile, QSsl::Ec));
    configuration.setPeerVerifyMode(QSslSocket::VerifyNone);
    return configuration;
}
