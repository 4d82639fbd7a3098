#include "core/di/service_container.h"
#include "core/ui/pictures/image_crop_controller.h"
#include "fakes/fake_clock.h"

#include <QBuffer>
#include <QTest>

using namespace Qt::StringLiterals;
using namespace std::chrono_literals;

static constexpr QPointF middle{350, 175};

class ImageCropTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void initTestCase()
    {
        services().registerLazySingleton<Clock>(
            [](ServiceContainer&) { return std::make_shared<FakeClock>(); });
    }
    void cleanupTestCase() { services().clear(); }

    void theInitialPartIsInTheMiddle_data()
    {
        QTest::addColumn<QSize>("picture");
        QTest::addColumn<QRect>("part");
        QTest::newRow("landscape") << QSize(3000, 2000) << QRect(592, 92, 1816, 1816);
        QTest::newRow("portrait") << QSize(2000, 3000) << QRect(550, 1050, 900, 900);
        QTest::newRow("phone") << QSize(3000, 4000) << QRect(825, 1325, 1350, 1350);
        QTest::newRow("square") << QSize(1000, 1000) << QRect(46, 46, 908, 908);
        QTest::newRow("small") << QSize(120, 80) << QRect(24, 4, 72, 72);
        QTest::newRow("too small to zoom") << QSize(30, 50) << QRect(0, 10, 30, 30);
        QTest::newRow("one pixel") << QSize(1, 1) << QRect(0, 0, 1, 1);
    }

    void theInitialPartIsInTheMiddle()
    {
        QFETCH(QSize, picture);
        QFETCH(QRect, part);
        QCOMPARE(cropOf(picture)->cropPart(), part);
    }

    void thePictureAlwaysCoversTheWindow()
    {
        const auto crop = cropOf({3000, 2000});
        crop->onCropScaleStart(middle);
        crop->onCropScaleUpdate(middle + QPointF(5000, 20), 1);
        QCOMPARE(crop->cropPart().left(), 0);
        // The picture moves back as soon as the pointer does.
        crop->onCropScaleUpdate(middle + QPointF(4990, 20), 1);
        QVERIFY(crop->cropPart().left() > 0);
        crop->moveBy({-5000, -5000});
        QCOMPARE(crop->cropPart().bottomRight(), QPoint(2999, 1999));
    }

    void zoomingHasItsLimits()
    {
        const auto crop = cropOf({100, 100});
        for (int i = 0; i < 20; ++i)
            crop->onCropPointerSignal(middle, -100);
        QCOMPARE(crop->cropPart().width(), 40);
        for (int i = 0; i < 20; ++i)
            crop->onCropPointerSignal(middle, 100);
        QCOMPARE(crop->cropPart(), QRect(0, 0, 100, 100));
        crop->onCropScaleStart(middle);
        crop->onCropScaleUpdate(middle, 2);
        QCOMPARE(crop->cropPart().width(), 50);
    }

    void zoomingKeepsThePointUnderThePointer()
    {
        const auto crop = cropOf({3000, 2000});
        const QPointF pointer(300, 200);
        const auto seen = [&] {
            const QRectF picture = crop->pictureRect();
            return (pointer - picture.topLeft()) / picture.width();
        };
        const QPointF before = seen();
        crop->onCropPointerSignal(pointer, -100);
        QVERIFY((seen() - before).manhattanLength() < 1e-9);
    }

    void aNewPictureDoesNotShowDetailsOfTheOldOne()
    {
        const auto clock = std::static_pointer_cast<FakeClock>(services().resolve<Clock>());
        ImageCropController crop;
        QList<QColor> details;
        connect(&crop, &ImageCropController::detailChanged, this,
            [&] { details.append(crop.detail().pixelColor(9, 9)); });
        for (const QColor colour : {Qt::red, Qt::blue}) {
            crop.setPicture(pictureIn(colour));
            crop.moveBy({1, 1});
            clock->advance(150ms); // begins to decode the visible part
        }
        while (details.isEmpty()) {
            QTest::qWait(10);
            clock->advance(150ms);
        }
        QCOMPARE(details[0], QColor(Qt::blue));
    }

private:
    static PickedImage pictureIn(const QColor& colour)
    {
        QImage image(3000, 2000, QImage::Format_RGB32);
        image.fill(colour);
        QBuffer file;
        image.save(&file, "PNG");
        return {.bytes = file.data(), .size = image.size(), .preview = image.scaled(30, 20)};
    }

    static std::unique_ptr<ImageCropController> cropOf(QSize size)
    {
        auto crop = std::make_unique<ImageCropController>();
        crop->setPicture({.bytes = {}, .size = size, .preview = {}});
        return crop;
    }
};

QTEST_MAIN(ImageCropTest)
#include "image_crop_test.moc"
