#include "core/ui/theme/app_theme.h"

#include <QDir>
#include <QPainter>
#include <QRawFont>
#include <QSvgRenderer>
#include <QTest>
#include <QTextLayout>

using namespace Qt::StringLiterals;

class ThemeTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void aControlsStateDecidesItsColour()
    {
        const AppTheme theme;
        const StateColors button = theme.primaryButton.small.background;
        QCOMPARE(
            button.resolveStateColor(false, true), QColor(0xf3f3f4)); // disabled takes precedence
        QCOMPARE(button.resolveStateColor(true, true), QColor(0xffee80));
        QCOMPARE(button.resolveStateColor(true, false, true), QColor(0xffdd00));

        const StateColors row = theme.listButton.style.background;
        QCOMPARE(row.resolveStateColor(true, false, true), QColor(0xf3f3f7));
        QCOMPARE(row.resolveStateColor(true, true, true), QColor(0xf9f9fb));
    }

    void phonesHaveTheirOwnTextSizes()
    {
        const AppTextStyles desktop(DesignLayout::desktop);
        QVERIFY(desktop.phoneBold16.isEmpty());
        QCOMPARE(desktop.bold18.font().pixelSize(), 18);

        const AppTextStyles phone(DesignLayout::phone);
        QVERIFY(phone.regular12.isEmpty());
        QCOMPARE(phone.bold18.font().pixelSize(), 22);
        QCOMPARE(phone.bold18.font().weight(), QFont::DemiBold);
        QCOMPARE(AppTheme(DesignLayout::phone).dialogFrame.cornerRadius, 12.);
    }

    void polishLettersAreInTheProgramsFont()
    {
        const AppTextStyles styles;
        for (const TextStyle& style : {styles.regular14, styles.semiBold14, styles.bold14}) {
            QTextLayout text(u"Zażółć gęślą jaźń ŻÓŁĆ €„”–"_s, style.font());
            text.beginLayout();
            text.createLine();
            text.endLayout();
            const QList<QGlyphRun> runs = text.glyphRuns();
            QCOMPARE(runs.size(), 1);
            QCOMPARE(runs.first().rawFont().familyName(), u"Wix Madefor Display"_s);
            QCOMPARE(runs.first().rawFont().weight(), int(style.font().weight()));
        }
    }

    void noIconIsEmpty()
    {
        const QDir icons(u":/assets/images/svg"_s);
        QVERIFY(icons.count() > 100);
        for (const QString& icon : icons.entryList()) {
            QImage picture(24, 24, QImage::Format_ARGB32_Premultiplied);
            picture.fill(Qt::transparent);
            const QImage nothing = picture;
            QSvgRenderer drawing(icons.filePath(icon));
            QPainter painter(&picture);
            drawing.render(&painter);
            painter.end();
            QVERIFY2(picture != nothing, qPrintable(icon));
        }
    }
};

QTEST_MAIN(ThemeTest)
#include "theme_test.moc"
