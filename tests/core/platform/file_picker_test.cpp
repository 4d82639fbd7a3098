#include "await.h"
#include "core/platform/files/file_picker_service.h"
#include "fakes/private_bus.h"

#include <QDBusArgument>
#include <QDBusConnection>
#include <QDBusContext>
#include <QDBusMessage>
#include <QDBusObjectPath>
#include <QTest>
#include <QUrl>

using namespace Qt::StringLiterals;

class FileRequest : public QObject {
    Q_OBJECT
    Q_CLASSINFO("D-Bus Interface", "org.freedesktop.portal.Request")

public:
    int closed = 0;

public Q_SLOTS:
    void Close() { ++closed; }
};

// A desktop with a file dialog, in which the test chooses a file.
class FileDialogs : public QObject, protected QDBusContext {
    Q_OBJECT
    Q_CLASSINFO("D-Bus Interface", "org.freedesktop.portal.FileChooser")

public:
    void start()
    {
        desktop().registerObject(
            u"/org/freedesktop/portal/desktop"_s, this, QDBusConnection::ExportAllSlots);
        QVERIFY(desktop().registerService(u"org.freedesktop.portal.Desktop"_s));
    }
    static void stop() { desktop().unregisterService(u"org.freedesktop.portal.Desktop"_s); }

    void answer(uint outcome, const QStringList& files)
    {
        auto signal = QDBusMessage::createTargetedSignal(
            m_caller, m_request, u"org.freedesktop.portal.Request"_s, u"Response"_s);
        signal.setArguments({outcome, QVariantMap{{u"uris"_s, files}}});
        desktop().send(signal);
        desktop().unregisterObject(m_request);
    }

    FileRequest request;
    int opened = 0;
    bool isUnsupported = false;
    QString filters; // their D-Bus signature

public Q_SLOTS:
    QDBusObjectPath OpenFile(
        const QString& /*window*/, const QString& /*title*/, const QVariantMap& options)
    {
        if (isUnsupported)
            sendErrorReply(QDBusError::UnknownInterface);
        ++opened;
        filters = options[u"filters"_s].value<QDBusArgument>().currentSignature();
        m_caller = message().service();
        m_request = u"/org/freedesktop/portal/desktop/request/%1/%2"_s.arg(
            m_caller.mid(1).replace(u'.', u'_'), options[u"handle_token"_s].toString());
        desktop().registerObject(m_request, &request, QDBusConnection::ExportAllSlots);
        return QDBusObjectPath(m_request);
    }

private:
    static QDBusConnection desktop()
    {
        return QDBusConnection::connectToBus(QDBusConnection::SessionBus, u"desktop"_s);
    }

    QString m_caller;
    QString m_request;
};

class FilePickerTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void theDesktopsDialogIsUsed()
    {
        m_desktop.start();
        auto choice = m_files->pickFile(u"Attach file"_s, {u"Pictures"_s, {u"image/png"_s}});
        QTRY_COMPARE(m_desktop.opened, 1);
        QCOMPARE(m_desktop.filters, u"a(sa(us))"_s);
        QVERIFY(m_files->isActive.value());
        QVERIFY(!await(m_files->pickFile(u"Another one"_s))); // one at a time
        m_desktop.answer(0, {u"file:///home/anna/Raport%20%231%20100%25.pdf"_s});
        QCOMPARE(await(std::move(choice)),
            (PlatformAbstractFile{u"Raport #1 100%.pdf"_s, u"/home/anna/Raport #1 100%.pdf"_s}));
        QVERIFY(!m_files->isActive.value());

        auto cancelled = m_files->pickFile({});
        QTRY_COMPARE(m_desktop.opened, 2);
        m_desktop.answer(1, {});
        QVERIFY(!await(std::move(cancelled)));

        auto hidden = m_files->pickFile({});
        QTRY_COMPARE(m_desktop.opened, 3);
        m_files->endDesktopDialog();
        QVERIFY(!await(std::move(hidden)));
        QTRY_COMPARE(m_desktop.request.closed, 1);

        auto crashed = m_files->pickFile({});
        QTRY_COMPARE(m_desktop.opened, 4);
        FileDialogs::stop();
        QVERIFY(!await(std::move(crashed)));
        QVERIFY(!m_files->needsOwnDialog.value());
    }

    void withoutADesktopDialogTheWindowShowsItsOwn()
    {
        m_desktop.start();
        m_desktop.isUnsupported = true;
        for (const ChosenFile& file : {ChosenFile(u"/tmp/a.txt"_s), ChosenFile()}) {
            auto choice = m_files->pickFile({});
            QTRY_VERIFY(m_files->needsOwnDialog.value());
            m_files->answerOwnDialog(file);
            QCOMPARE(await(std::move(choice)).has_value(), file.has_value());
            QVERIFY(!m_files->needsOwnDialog.value() && !m_files->isActive.value());
        }
    }

private:
    PrivateBus m_bus;
    FileDialogs m_desktop;
    std::shared_ptr<FilePickerService> m_files = std::make_shared<FilePickerService>();
};

QTEST_GUILESS_MAIN(FilePickerTest)
#include "file_picker_test.moc"
