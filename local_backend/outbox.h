#pragma once

#include <QJsonArray>
#include <QJsonObject>
#include <QTextStream>

// Prints the SMS and e-mails that the real services would send, and keeps them for tests.
class Outbox {
public:
    // `receiver` is a phone number or an e-mail address.
    void send(const QString& receiver, const QString& text)
    {
        const bool isEmail = receiver.contains(u'@');
        QTextStream(stdout) << (isEmail ? "E-mail" : "SMS") << " to " << receiver << ": " << text
                            << Qt::endl;
        m_sent.append(
            QJsonObject{{QStringLiteral("receiver"), receiver}, {QStringLiteral("text"), text}});
    }

    // Returns the messages sent since the last call.
    QJsonArray takeSent() { return std::exchange(m_sent, {}); }

private:
    QJsonArray m_sent;
};
