#include "core/log/log.h"

#include <QDebug>

static QString textOf(std::exception_ptr error)
{
    try {
        std::rethrow_exception(error);
    } catch (const std::exception& exception) {
        return QString::fromUtf8(exception.what());
    } catch (...) {
        return QStringLiteral("an exception of an unknown type");
    }
}

void logError(const QString& message, std::exception_ptr error)
{
    qCritical().noquote() << (error ? message + u'\n' + textOf(error) : message);
}

void logWarning(const QString& message)
{
    qWarning().noquote() << message;
}

void logInfo(const QString& message)
{
    qInfo().noquote() << message;
}

void logDebug(const QString& message)
{
    qDebug().noquote() << message;
}
