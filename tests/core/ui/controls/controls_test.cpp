#include "core/di/service_container.h"
#include "core/ui/notices/snackbar_controller.h"
#include "fakes/fake_clock.h"
#include "heard_words.h"
#include "view_under_test.h"

#include <QClipboard>
#include <QRegularExpression>

using namespace Qt::StringLiterals;
using namespace std::chrono_literals;

class ControlsTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void initTestCase()
    {
        services().registerLazySingleton<Clock>(
            [clock = m_clock](ServiceContainer&) { return clock; });
    }

    void init()
    {
        QTest::failOnWarning(QRegularExpression(u"."_s));
        m_view = std::make_unique<ViewUnderTest>(QUrl(u"qrc:/controls/ControlsUnderTest.qml"_s));
        QVERIFY(m_view->isShown());
    }

    void cleanup() { m_view.reset(); }
    void cleanupTestCase() { services().clear(); }

    void noticesStayForThreeSecondsOrUntilTheyAreHidden()
    {
        notices().showInfo(u"Transfer in progress"_s, true);
        m_clock->advance(1h);
        QVERIFY(m_view->find(u"Transfer in progress"_s));

        notices().showSuccess(u"Saved"_s);
        m_clock->advance(2s);
        notices().showError(u"Failed"_s);
        QVERIFY(!m_view->find(u"Saved"_s));
        QTRY_VERIFY(placeOf(u"Failed"_s) < placeOf(u"Transfer in progress"_s));
        m_clock->advance(2s);
        QVERIFY(m_view->find(u"Failed"_s));
        m_clock->advance(1s);
        QVERIFY(!m_view->find(u"Failed"_s));
        QVERIFY(m_view->find(u"Transfer in progress"_s));

        notices().showError(u"Failed"_s);
        Q_EMIT notices().hide();
        QVERIFY(!m_view->find(u"Transfer in progress"_s));
        QVERIFY(m_view->find(u"Failed"_s));
    }

    void refreshIsDisabledWhileLoading()
    {
        m_view->click(u"Refresh"_s);
        m_view->click(u"Refresh"_s);
        QCOMPARE(value("refreshes"), 1);
        m_view->root()->setProperty("loading", false);
        m_view->click(u"Refresh"_s);
        QCOMPARE(value("refreshes"), 2);
    }

    void aCollapsedBodyDoesNotExist()
    {
        QVERIFY(m_view->find(u"Unfolded"_s));
        m_view->root()->setProperty("loading", true);
        QTRY_VERIFY(!m_view->find(u"Unfolded"_s));
        m_view->root()->setProperty("loading", false);
        QTRY_VERIFY(m_view->find(u"Unfolded"_s));
    }

    void aValueIsCopied()
    {
        m_view->click(u"Copy"_s);
        QCOMPARE(QGuiApplication::clipboard()->text(), u"1234567"_s);
        QVERIFY(m_view->find(u"Copied"_s));
    }

    void screenReadersAnnounceEachNoticeOnce()
    {
        const HeardWords heard;
        notices().showInfo(u"Transfer in progress"_s, true);
        notices().showError(u"Failed"_s);
        m_view->click(u"Copy"_s);
        m_clock->advance(3s); // removes the second notice
        QTRY_COMPARE(
            heard.all(), (QStringList{u"Transfer in progress"_s, u"Failed"_s, u"Copied"_s}));
        m_view->click(u"Copy"_s);
        QTRY_VERIFY(!m_view->find(u"Copied"_s));
        m_view->click(u"Copy"_s);
        QTRY_COMPARE(heard.all().size(), 5);
    }

    void aClosedNoticeIsNotAnnounced()
    {
        const HeardWords heard;
        m_view->root()->setProperty("hasFailed", true);
        m_view->root()->setProperty("hasFailed", false);
        m_view->rest();
        m_view->root()->setProperty("hasFailed", true);
        QTRY_COMPARE(heard.all(), QStringList{u"No room left"_s});
        m_view->root()->setProperty("hasFailed", false);
        QTRY_VERIFY(!m_view->find(u"No room left"_s));
        m_view->rest();
        QCOMPARE(heard.all(), QStringList{u"No room left"_s});
    }

    void screenReadersFindTheNewestNotices()
    {
        const HeardWords heard;
        QStringList all;
        for (int i = 0; i < 50; ++i) {
            all.append(QString::number(i));
            notices().showInfo(all.constLast());
        }
        QTRY_COMPARE(heard.all(), all);
        QCOMPARE(announcedTexts(*m_view->root()), all.last(20));
    }

private:
    static QStringList announcedTexts(const QQuickItem& view)
    {
        QStringList said;
        for (const QQuickItem* child : view.childItems()) {
            const QVariant words = child->property("words");
            said += words.isValid() ? QStringList{words.toString()} : announcedTexts(*child);
        }
        return said;
    }
    SnackbarController& notices() const
    {
        return *m_view->root()->property("controller").value<SnackbarController*>();
    }
    qreal placeOf(const QString& notice) const { return m_view->find(notice)->mapToScene({}).y(); }
    QVariant value(const char* name) const { return m_view->root()->property(name); }

    std::shared_ptr<FakeClock> m_clock = std::make_shared<FakeClock>();
    std::unique_ptr<ViewUnderTest> m_view;
};

QTEST_MAIN(ControlsTest)
#include "controls_test.moc"
