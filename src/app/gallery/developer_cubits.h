/*
 * Declares the states and cubits behind two developer pages. QML creates a cubit, binds to its
 * state and calls its invokable methods; the cubit answers by replacing the state, which notifies
 * the bindings. The states are plain values that QML can read member by member.
 */
#pragma once

#include "core/messaging/installation_identity.h"
#include "core/platform/files/platform_file.h"
#include "core/state/state_holder.h"

#include <QUrl>
#include <QtQml/qqmlregistration.h>

// The data with which this installation identifies itself to the services.
struct DevMenuState {
    Q_GADGET
    QML_VALUE_TYPE(devMenuState)
    Q_PROPERTY(QString userAgent MEMBER userAgent)
    Q_PROPERTY(QString deviceId MEMBER deviceId)
    Q_PROPERTY(QString version MEMBER version)

public:
    QString userAgent;
    QString deviceId; // empty until it is loaded
    QString version;

    // Compares all members, including ones added later.
    bool operator==(const DevMenuState&) const = default;
};

class DevMenuCubit : public StateHolder<DevMenuState> {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(DevMenuState state READ state NOTIFY stateChanged)

public:
    explicit DevMenuCubit(QObject* parent = nullptr);

    // Not part of the state: each call reads the current token, and returns an empty text if there
    // is none.
    Q_INVOKABLE static QString accessToken();
    Q_INVOKABLE static void logSchemeTemplates();
};

// A picture and its compressed version.
struct CompressionTestState {
    Q_GADGET
    QML_VALUE_TYPE(compressionTestState)
    Q_PROPERTY(bool isBusy MEMBER isBusy)
    Q_PROPERTY(QString error MEMBER error)
    Q_PROPERTY(QUrl original MEMBER original)
    Q_PROPERTY(QUrl converted MEMBER converted)
    Q_PROPERTY(qreal originalSize MEMBER originalSize)
    Q_PROPERTY(qreal convertedSize MEMBER convertedSize)

public:
    // True from the opening of the file dialog until the result is there; pickPicture does nothing
    // meanwhile.
    bool isBusy = false;
    // If this is set, the pictures are empty and the sizes are 0.
    QString error;
    // A file URL, or a data URL if the picture is only in memory.
    QUrl original;
    QUrl converted;
    qreal originalSize = 0; // bytes, like convertedSize
    qreal convertedSize = 0;

    bool operator==(const CompressionTestState&) const = default;
};

class CompressionTestCubit : public StateHolder<CompressionTestState> {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(CompressionTestState state READ state NOTIFY stateChanged)

public:
    explicit CompressionTestCubit(QObject* parent = nullptr)
        : StateHolder({}, parent)
    {
    }

    Q_INVOKABLE void pickPicture();

private:
    void convert(const PlatformAbstractFile& file);
};
