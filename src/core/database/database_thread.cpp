#include "core/database/database_thread.h"

#include <QCoreApplication>

DatabaseThread::DatabaseThread()
{
    m_thread.setMaxThreadCount(1);
    m_thread.setExpiryTimeout(-1);

    // What was asked for before the program's end is still done.
    QObject::connect(
        QCoreApplication::instance(), &QObject::destroyed, &m_thread, [this] { finish(); });
}
