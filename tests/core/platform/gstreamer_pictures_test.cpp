#include "core/platform/capture/gstreamer_pictures.h"

#include <QTest>

#include <gst/app/gstappsrc.h>

#include <vector>

// LeakSanitizer needs complete stack traces to recognise the known leaks of GStreamer.
extern "C" const char* __asan_default_options()
{
    return "fast_unwind_on_malloc=0";
}

// Tests unusual data from cameras and desktops.
class GStreamerPicturesTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void initTestCase() { gst_init(nullptr, nullptr); }
    void incompletePicturesAreDropped_data();
    void incompletePicturesAreDropped();
    void linesMayHavePadding();
    void messagesDoNotKeepThePipelineAlive();

private:
    static constexpr int width = 30;
    static constexpr int height = 20;

    struct Pipeline {
        explicit Pipeline(const char* conversion)
            : element(gst_parse_launch(QByteArray("appsrc name=source format=time caps=\"video/"
                                                  "x-raw,format=RGBx,width=30,height=20,"
                                                  "framerate=0/1\" ! ")
                                           .append(conversion)
                                           .append(" ! appsink name=out sync=false")
                                           .constData(),
                  nullptr))
        {
        }
        ~Pipeline()
        {
            gst_element_set_state(element, GST_STATE_NULL);
            gst_object_unref(element);
        }
        Q_DISABLE_COPY_MOVE(Pipeline)

        // Sends the buffers through the pipeline and returns the pictures at its end.
        std::vector<QImage> picturesOf(const std::vector<GstBuffer*>& buffers) const
        {
            std::vector<QImage> pictures;
            auto* out = gst_bin_get_by_name(GST_BIN(element), "out");
            takePictures(
                GST_APP_SINK(out), [&](const QImage& picture) { pictures.push_back(picture); });
            auto* in = gst_bin_get_by_name(GST_BIN(element), "in");
            if (in)
                dropBrokenPictures(in);
            auto* source = gst_bin_get_by_name(GST_BIN(element), "source");
            gst_element_set_state(element, GST_STATE_PLAYING);
            for (GstBuffer* buffer : buffers)
                gst_app_src_push_buffer(GST_APP_SRC(source), buffer);
            gst_app_src_end_of_stream(GST_APP_SRC(source));
            auto* messages = gst_element_get_bus(element);
            gst_message_unref(gst_bus_timed_pop_filtered(messages, GST_CLOCK_TIME_NONE,
                GstMessageType(GST_MESSAGE_EOS | GST_MESSAGE_ERROR)));
            for (gpointer used :
                {gpointer(out), gpointer(in), gpointer(source), gpointer(messages)})
                g_clear_object(&used);
            return pictures;
        }

        GstElement* element;
    };

    static GstBuffer* white(gsize size)
    {
        auto* buffer = gst_buffer_new_allocate(nullptr, size, nullptr);
        gst_buffer_memset(buffer, 0, 0xff, size);
        return buffer;
    }
};

void GStreamerPicturesTest::incompletePicturesAreDropped_data()
{
    QTest::addColumn<QByteArray>("conversion");
    QTest::newRow("as they are") << QByteArray("identity");
    QTest::newRow("converted") << QByteArray("videoconvert name=in ! video/x-raw,format=BGRx");
}

void GStreamerPicturesTest::incompletePicturesAreDropped()
{
    QFETCH(const QByteArray, conversion);
    constexpr gsize whole = 4 * width * height;
    const Pipeline pipeline(conversion.constData());
    const auto pictures = pipeline.picturesOf(
        {white(0), white(whole), white(4), white(whole - 1), gst_buffer_new(), white(whole + 99)});
    QCOMPARE(pictures.size(), 2U);
    for (const QImage& picture : pictures) {
        QCOMPARE(picture.size(), QSize(width, height));
        QCOMPARE(picture.pixelColor(width - 1, height - 1), QColor(Qt::white));
    }
}

void GStreamerPicturesTest::linesMayHavePadding()
{
    constexpr int line = 4 * width + 40;
    const auto withLines = [](gsize size) {
        auto* buffer = white(size);
        gsize offsets[GST_VIDEO_MAX_PLANES]{};
        gint lines[GST_VIDEO_MAX_PLANES]{line};
        gst_buffer_add_video_meta_full(buffer, GST_VIDEO_FRAME_FLAG_NONE, GST_VIDEO_FORMAT_RGBx,
            width, height, 1, offsets, lines);
        return buffer;
    };
    const Pipeline pipeline("identity");
    const auto pictures
        = pipeline.picturesOf({withLines(line * height), withLines(4 * width * height)});
    QCOMPARE(pictures.size(), 1U);
    QCOMPARE(pictures[0].bytesPerLine(), line);
}

void GStreamerPicturesTest::messagesDoNotKeepThePipelineAlive()
{
    auto* pipeline = gst_pipeline_new(nullptr);
    int heard = 0;
    followMessages(gst_element_get_bus(pipeline), [&](GstMessage*) { ++heard; });
    gst_element_post_message(pipeline, gst_message_new_eos(GST_OBJECT(pipeline)));
    QCOMPARE(heard, 1);
    bool isGone = false;
    const auto onEnd = [](void* gone, GObject*) { *static_cast<bool*>(gone) = true; };
    g_object_weak_ref(G_OBJECT(pipeline), onEnd, &isGone);
    gst_object_unref(pipeline);
    QVERIFY(isGone);
}

QTEST_GUILESS_MAIN(GStreamerPicturesTest)
#include "gstreamer_pictures_test.moc"
