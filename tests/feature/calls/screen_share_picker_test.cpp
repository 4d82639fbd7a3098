#include "fakes/active_call.h"
#include "feature/calls/domain/screen_share_service.h"
#include "view_under_test.h"

#include <QSignalSpy>

using namespace Qt::StringLiterals;
using namespace std::chrono_literals;

namespace {

ScreenSource window(int number, const QString& name)
{
    return {QString::number(number), name, {}};
}

// A desktop with two screens and the windows in `shown`.
class GivenDesktop : public ScreenShareService {
public:
    bool isChosenByDesktop() const override { return false; }
    Task<std::vector<ScreenSource>> windows() override { co_return shown; }
    Task<std::vector<ScreenSource>> screens() override
    {
        co_return std::vector<ScreenSource>{{.id = u"left"_s}, {.id = u"right"_s}};
    }
    Task<ApiResult<>> startScreenShare(QString source) override
    {
        started.append(source);
        if (isRefused)
            co_return ScreenShareFailure();
        if (isSlow)
            co_await stopped;
        co_return {};
    }
    void stopScreenShare() override { stopped.completeOnce(true); }

    std::vector<ScreenSource> shown{window(1, u"Report"_s), window(2, u"<b>Mail</b>"_s)};
    bool isRefused = false;
    bool isSlow = false;
    Promise<bool> stopped;
    QStringList started;
};

} // namespace

class ScreenSharePickerTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void init()
    {
        m_call.emplace();
        m_desktop = std::make_shared<GivenDesktop>();
        m_call->helper.registerLazySingleton<ScreenShareService>(
            [this](ServiceContainer&) { return m_desktop; });
        m_call->helper.registerLazySingleton<Clock>(
            [this](ServiceContainer&) { return m_call->clock; });
    }
    void cleanup() { m_call.reset(); }

    void tabsCanBeSwitchedAfterAPause();
    void aClosedWindowIsDeselected();
    void theDialogStaysAfterAFailure();
    void closingTheDialogCancelsTheSharing();
    void theEndOfTheCallClosesTheDialog();

private:
    const QUrl m_picker{u"qrc:/qt/qml/Orvo/Calls/ScreenShareSourcePicker.qml"_s};
    std::shared_ptr<GivenDesktop> m_desktop;
    std::optional<ActiveCall> m_call;
};

void ScreenSharePickerTest::tabsCanBeSwitchedAfterAPause()
{
    ViewUnderTest view(m_picker, {{u"width"_s, 669}, {u"height"_s, 800}});
    QVERIFY(view.isShown());
    QVERIFY(view.find(u"Report"_s) && view.find(u"<b>Mail</b>"_s) && view.find(u"(2)"_s));
    QVERIFY(!view.find(u"Screen"_s)->isEnabled());
    m_call->clock->advance(3s);
    QVERIFY(view.find(u"Screen"_s)->isEnabled());
    view.click(u"Screen"_s);
    QTRY_VERIFY(view.find(u"Screen 2"_s));
    QVERIFY(!view.find(u"Window"_s)->isEnabled());
    m_call->clock->advance(3s);
    QVERIFY(view.find(u"Window"_s)->isEnabled());
}

void ScreenSharePickerTest::aClosedWindowIsDeselected()
{
    ViewUnderTest view(m_picker, {{u"width"_s, 669}, {u"height"_s, 800}});
    QVERIFY(view.isShown());
    QVERIFY(!view.find(u"Share"_s)->isEnabled());
    view.click(u"Report"_s);
    QVERIFY(view.find(u"Share"_s)->isEnabled());
    m_desktop->shown = {window(2, u"Mail"_s), window(3, u"New"_s)};
    m_call->clock->advance(3s);
    QTRY_VERIFY(!view.find(u"Report"_s) && view.find(u"Mail"_s) && view.find(u"New"_s));
    QVERIFY(!view.find(u"Share"_s)->isEnabled());
}

void ScreenSharePickerTest::theDialogStaysAfterAFailure()
{
    ViewUnderTest view(m_picker, {{u"width"_s, 669}, {u"height"_s, 800}});
    QVERIFY(view.isShown());
    const QSignalSpy closings(
        navigatorOf(qmlEngine(view.root())), SIGNAL(closeRequested(QQuickItem*)));
    m_desktop->isRefused = true;
    view.click(u"Report"_s);
    view.click(u"Share"_s);
    QTRY_VERIFY(view.find(u"Something went wrong, try again."_s));
    QCOMPARE(closings.count(), 0);
    m_desktop->isRefused = false;
    view.click(u"Share"_s);
    QTRY_COMPARE(closings.count(), 1);
    QCOMPARE(m_desktop->started, QStringList({u"1"_s, u"1"_s}));
}

void ScreenSharePickerTest::closingTheDialogCancelsTheSharing()
{
    std::optional<ViewUnderTest> view;
    view.emplace(m_picker, QVariantMap{{u"width"_s, 669}, {u"height"_s, 800}});
    QVERIFY(view->isShown());
    m_desktop->isSlow = true;
    view->click(u"Report"_s);
    view->click(u"Share"_s);
    QCOMPARE(m_desktop->started, QStringList{u"1"_s});
    QVERIFY(!m_desktop->stopped.isCompleted());
    view.reset();
    QVERIFY(m_desktop->stopped.isCompleted());
}

void ScreenSharePickerTest::theEndOfTheCallClosesTheDialog()
{
    ViewUnderTest view(m_picker, {{u"width"_s, 669}, {u"height"_s, 800}});
    QVERIFY(view.isShown());
    const QSignalSpy closings(
        navigatorOf(qmlEngine(view.root())), SIGNAL(closeRequested(QQuickItem*)));
    m_call->room().end();
    QCOMPARE(closings.count(), 1);
}

QTEST_MAIN(ScreenSharePickerTest)

#include "screen_share_picker_test.moc"
