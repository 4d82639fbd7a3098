#pragma once

#include <QJsonArray>
#include <QJsonObject>
#include <QTextStream>

// The SMS and e-mails that the services would send: they are printed instead, and kept for tests.
class Outbox {
public:
    // The receiver is a phone number or an e-mail address.
    void send(const QString& receiver, const QString& text)
    {
        const bool isEmail = receiver.contains(u'@');
        QTextStream(stdout) << (isEmail ? "E-mail" : "SMS") << " to " << receiver << ": " << text
                            << Qt::endl;
        m_sent.append(
            QJsonObject{{QStringLiteral("receiver"), receiver}, {QStringLiteral("text"), text}});
    }

    // What was sent since the last call.
    QJsonArray takeSent() { return std::exchange(m_sent, {}); }

private:
    QJsonArray m_sent;
};
