#include "core/database/database_thread.h"

#include <QCoreApplication>

DatabaseThread::DatabaseThread()
{
    m_thread.setMaxThreadCount(1);
    m_thread.setExpiryTimeout(-1);

    // Pending work is completed before the program ends.
    QObject::connect(
        QCoreApplication::instance(), &QObject::destroyed, &m_thread, [this] { finish(); });
}
