/*
 * Walks through the catalogue of controls as a keyboard user, a mouse user and a screen reader
 * would. Each test builds a new view of the same page. Items are found in two ways: through the
 * tree of accessible objects, and by pressing Tab until the focus returns to an item that it has
 * visited. Faulty items are collected and reported together at the end, so one run can name
 * several. The services are registered once for all tests, with fakes for the clock, the opened
 * pages and the preferences.
 */
#include "app/gallery/register_gallery.h"
#include "core/di/registration_helper.h"
#include "core/ui/controls/accessible_items.h"
#include "core/ui/l10n/register_l10n.h"
#include "fakes/fake_clock.h"
#include "fakes/memory_stores.h"
#include "fakes/opened_pages.h"
#include "view_under_test.h"

#include <QAccessible>
#include <QTranslator>

using namespace Qt::StringLiterals;

namespace {

// Calls `look` for all visible items that a screen reader can read.
void visit(QAccessibleInterface& view, const std::function<void(QAccessibleInterface&)>& look)
{
    // Each item is passed to `look` before its children. An invisible item is skipped with
    // everything inside it.
    for (int index = 0; index < view.childCount(); ++index) {
        QAccessibleInterface& reader = *view.child(index);
        if (reader.state().invisible)
            continue;
        look(reader);
        visit(reader, look);
    }
}

bool isControl(const QAccessibleInterface& reader)
{
    static const QSet controls{QAccessible::Button, QAccessible::ButtonMenu, QAccessible::Link,
        QAccessible::CheckBox, QAccessible::RadioButton, QAccessible::EditableText};
    return controls.contains(reader.role());
}

QString description(const QAccessibleInterface& reader)
{
    return u"%1 “%2”, role %3"_s.arg(QLatin1StringView(reader.object()->metaObject()->className()),
        reader.text(QAccessible::Name), QString::number(reader.role()));
}

// Whether the focus on this item is visible.
bool showsFocus(QQuickWindow& window, QQuickItem& item)
{
    const auto look = [&] {
        // The picture reaches 24 further on each side, so a frame drawn just outside the item is
        // in it too.
        const QRectF place(0, 0, item.width(), item.height());
        return window.grabWindow().copy(
            item.mapRectToScene(place).toRect().adjusted(-24, -24, 24, 24));
    };
    // The picture without focus has to be taken first. The focus is then given with the reason
    // Tab, as controls may show it just for the keyboard.
    item.setFocus(false);
    const QImage without = look();
    item.forceActiveFocus(Qt::TabFocusReason);
    // Compares again and again for up to a second, because the change may be animated or drawn
    // later.
    return QTest::qWaitFor([&] { return look() != without; }, 1000);
}

} // namespace

// The catalogue contains all shared controls, so these tests cover all of them.
class GalleryTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void initTestCase()
    {
        RegistrationHelper helper(services(), Environment::test);
        helper.registerLazySingleton<Clock, FakeClock>();
        helper.registerLazySingleton<ExternalUrlOpener, OpenedPages>();
        helper.registerLazySingleton<PreferencesStore, MemoryPreferencesStore>();
        registerL10n(helper);
        registerGallery(helper);
        installAccessibleItems();
    }

    void cleanupTestCase() { services().clear(); }

    void screenReadersCanReadEverything_data()
    {
        QTest::addColumn<bool>("isReaderFirst");
        QTest::newRow("by a screen reader that was there before") << true;
        QTest::newRow("by a screen reader that starts later") << false;
    }

    void screenReadersCanReadEverything()
    {
        QFETCH(bool, isReaderFirst);
        // In the second row, the view is built while accessibility is off. The items must be
        // readable in both cases once it is on.
        QAccessible::setActive(isReaderFirst);
        ViewUnderTest gallery(page);
        QVERIFY(gallery.isShown());
        QAccessible::setActive(true);

        QStringList faults;
        QStringList passwords;
        QList<QAccessibleInterface*> boxes;
        visit(*QAccessible::queryAccessibleInterface(gallery.root()),
            [&](QAccessibleInterface& reader) {
                if (reader.role() == QAccessible::Client
                    || reader.text(QAccessible::Name).isEmpty())
                    faults.append(description(reader));
                // Keeps the description and up to 10 characters of what a reader gets from a
                // password field.
                if (reader.state().passwordEdit)
                    passwords.append(reader.text(QAccessible::Description) + u", "_s
                        + reader.textInterface()->text(0, 10));
                if (reader.role() == QAccessible::CheckBox)
                    boxes.append(&reader);
            });
        QVERIFY2(faults.isEmpty(), qPrintable(faults.join(u'\n')));
        // The last field must tell its error, and give asterisks for its content.
        QCOMPARE(passwords.last(), u"Password is too short, ***"_s);

        QVERIFY(!boxes.first()->state().checked);
        QAccessibleActionInterface& actions = *boxes.first()->actionInterface();
        // Ticks the box through its first action, as a screen reader does, without a mouse or key.
        actions.doAction(actions.actionNames().first());
        QVERIFY(boxes.first()->state().checked);
    }

    // Qt's own functions never return for some of these offsets.
    void everyFieldCanBeReadToItsEnd()
    {
        QAccessible::setActive(true);
        ViewUnderTest gallery(page);
        QVERIFY(gallery.isShown());
        int fields = 0;
        visit(*QAccessible::queryAccessibleInterface(gallery.root()),
            [&](QAccessibleInterface& reader) {
                const QAccessibleTextInterface* text = reader.textInterface();
                if (reader.role() != QAccessible::EditableText || !text)
                    return;
                ++fields;
                for (const QString& written : {u""_s, u"Ala ma kota. Jan"_s, u" a "_s}) {
                    reader.object()->setProperty("text", written);
                    const int length = text->characterCount();
                    int start = 0;
                    int end = 0;
                    // One run of attributes must cover the whole text, from 0 to its length.
                    text->attributes(0, &start, &end);
                    QCOMPARE(start, 0);
                    QCOMPARE(end, length);
                    for (int unit = QAccessible::CharBoundary; unit <= QAccessible::NoBoundary;
                        ++unit) {
                        // The end counts as an offset too: a text of 16 characters is asked at 17
                        // places, and an empty one at 0. The results aren't compared; the calls
                        // just have to return.
                        for (int offset = 0; offset <= length; ++offset) {
                            const auto boundary = QAccessible::TextBoundaryType(unit);
                            text->textBeforeOffset(offset, boundary, &start, &end);
                            text->textAtOffset(offset, boundary, &start, &end);
                            text->textAfterOffset(offset, boundary, &start, &end);
                        }
                    }
                }
            });
        // Without this, the test would pass if the walk found no fields.
        QVERIFY(fields > 5);
    }

    void everyControlCanBeReachedWithTab()
    {
        // The pattern fits any warning that isn't empty, so each one fails the test.
        QTest::failOnWarning(QRegularExpression(u"."_s));
        ViewUnderTest gallery(page);
        QVERIFY(gallery.isShown());
        gallery.root()->setSize({1000, 720});
        QQuickWindow& window = *gallery.root()->window();

        QStringList faults;
        QSet<QObject*> reached;
        for (;;) {
            QTest::keyClick(&window, Qt::Key_Tab);
            QQuickItem* item = window.activeFocusItem();
            // Tab goes round in a circle, so an item seen before means that the round is complete.
            if (reached.contains(item))
                break;
            reached.insert(item);
            if (!showsFocus(window, *item))
                faults.append(u"no visible focus: "_s
                    + description(*QAccessible::queryAccessibleInterface(item)));
        }

        // Compares the two ways of finding items: a control that a reader finds must have had the
        // focus. Disabled ones are left out, because they can't take it.
        visit(*QAccessible::queryAccessibleInterface(gallery.root()),
            [&](QAccessibleInterface& reader) {
                if (isControl(reader) && !reader.state().disabled
                    && !reached.contains(reader.object()))
                    faults.append(u"can't be reached: "_s + description(reader));
            });
        QVERIFY2(faults.isEmpty(), qPrintable(faults.join(u'\n')));
        // Catches a round that ends too early, for example when the focus gets stuck.
        QVERIFY(reached.size() > 80);
    }

    void clicksDoNotScrollThePage()
    {
        ViewUnderTest gallery(page);
        QVERIFY(gallery.isShown());
        gallery.root()->setSize({1280, 720});
        QQuickWindow& window = *gallery.root()->window();
        auto* scrolled = qvariant_cast<QQuickItem*>(gallery.root()->property("flickable"));

        QStringList faults;
        QSet<QObject*> reached;
        for (;;) {
            QTest::keyClick(&window, Qt::Key_Tab);
            // The click can destroy the item; the pointer then becomes null.
            const QPointer<QQuickItem> item = window.activeFocusItem();
            if (reached.contains(item))
                break;
            reached.insert(item);
            // Read after Tab, so scrolling caused by the new focus doesn't count. The click must
            // not move the page further.
            const qreal before = scrolled->property("contentY").toReal();
            const QPointF centre = item->mapToScene(item->boundingRect().center());
            QTest::mouseClick(&window, Qt::LeftButton, {}, centre.toPoint());
            const bool jumps = scrolled->property("contentY").toReal() != before;

            // As if the user scrolled with the wheel, possibly while a menu is open.
            const qreal elsewhere = before > 500 ? before - 500 : before + 500;
            // A start at 300 moves to 800 and one at 900 to 400, so the place differs and doesn't
            // lie above the top.
            scrolled->setProperty("contentY", elsewhere);
            // Closes a menu that the click may have opened. The page must stay where it was
            // scrolled to, even if the focus goes back to the control.
            QTest::keyClick(&window, Qt::Key_Escape);
            QCoreApplication::processEvents();
            if (!item)
                continue; // a click on a year replaces the years by the months
            if (jumps || scrolled->property("contentY").toReal() != elsewhere)
                faults.append(
                    u"jumps: "_s + description(*QAccessible::queryAccessibleInterface(item)));
            item->forceActiveFocus(); // some controls pass the focus to their field
        }
        QVERIFY2(faults.isEmpty(), qPrintable(faults.join(u'\n')));
        QVERIFY(reached.size() > 80);
    }

private:
    const QUrl page{u"qrc:/GalleryUnderTest.qml"_s};
};

QTEST_MAIN(GalleryTest)
#include "gallery_test.moc"
