#include "app/gallery/register_gallery.h"
#include "core/di/registration_helper.h"
#include "core/ui/l10n/register_l10n.h"
#include "fakes/fake_clock.h"
#include "fakes/memory_stores.h"
#include "view_under_test.h"

#include <QAccessible>
#include <QTranslator>

using namespace Qt::StringLiterals;

namespace {

// Everything that a screen reader can tell of, from this on.
void visit(QAccessibleInterface* reader, const std::function<void(QAccessibleInterface&)>& look)
{
    if (!reader || reader->state().invisible)
        return;
    look(*reader);
    for (int child = 0; child < reader->childCount(); ++child)
        visit(reader->child(child), look);
}

bool isControl(QAccessible::Role role)
{
    static const QSet controls{QAccessible::Button, QAccessible::ButtonMenu, QAccessible::Link,
        QAccessible::CheckBox, QAccessible::RadioButton, QAccessible::EditableText,
        QAccessible::ComboBox};
    return controls.contains(role);
}

QString description(QAccessibleInterface& reader)
{
    return u"%1 “%2”, role %3"_s.arg(QLatin1StringView(reader.object()->metaObject()->className()),
        reader.text(QAccessible::Name), QString::number(reader.role()));
}

} // namespace

// The catalogue has every control of the kit, so what holds here holds for the kit.
class GalleryTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void initTestCase()
    {
        RegistrationHelper helper(services(), Environment::test);
        helper.registerLazySingleton<Clock, FakeClock>();
        helper.registerLazySingleton<PreferencesStore, MemoryPreferencesStore>();
        registerL10n(helper);
        registerGallery(helper);
        QAccessible::setActive(true);
    }

    void cleanupTestCase() { services().clear(); }

    void everyControlIsShownAndCanBeReadAndReached()
    {
        QTest::failOnWarning(QRegularExpression(u"."_s));
        ViewUnderTest gallery(QUrl(u"qrc:/qt/qml/Orvo/Gallery/DesignSystemPage.qml"_s));
        QVERIFY(gallery.isShown());
        QQuickWindow& window = *gallery.root()->window();

        QSet<QObject*> reached;
        do {
            reached.insert(window.activeFocusItem());
            QTest::keyClick(&window, Qt::Key_Tab);
        } while (!reached.contains(window.activeFocusItem()));

        QStringList nameless;
        QStringList unreached;
        int controls = 0;
        visit(QAccessible::queryAccessibleInterface(&window), [&](QAccessibleInterface& reader) {
            if (!isControl(reader.role()))
                return;
            ++controls;
            if (reader.text(QAccessible::Name).isEmpty())
                nameless.append(description(reader));
            if (!reader.state().disabled && !reached.contains(reader.object()))
                unreached.append(description(reader));
        });
        qInfo() << controls << reached.size();
        QVERIFY2(nameless.isEmpty(), qPrintable(nameless.join(u'\n')));
        QVERIFY2(unreached.isEmpty(), qPrintable(unreached.join(u'\n')));
    }
};

QTEST_MAIN(GalleryTest)
#include "gallery_test.moc"
