#pragma once

#include "core/platform/files/file_picker_service.h"
#include "core/state/state_holder.h"
#include "core/ui/forms/dialog_action_status.h"
#include "core/ui/pictures/image_crop_controller.h"
#include "feature/profile/domain/edited_photos.h"

// Changes the user's own photo or the logo of the user's organization, one action at a time.
class PhotoEditCubit : public StateHolder<int> {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(int state READ state NOTIFY stateChanged) // a DialogActionStatus
    Q_PROPERTY(bool isLogo MEMBER m_isLogo NOTIFY isLogoChanged)
    Q_PROPERTY(QString userId READ userId CONSTANT) // of the signed-in user

public:
    explicit PhotoEditCubit(QObject* parent = nullptr);

    QString userId() const { return QString::number(m_setPhoto.user->number); }

    // `title` is the title of the file dialog, `pictures` the name of its file filter.
    Q_INVOKABLE void choosePhoto(const QString& title, const QString& pictures);
    Q_INVOKABLE void deletePhoto();

    // Uploads the part of the picture that `crop` shows.
    Q_INVOKABLE void savePhoto(ImageCropController* crop);

Q_SIGNALS:
    void isLogoChanged();
    void cropRequested(const QVariant& picture); // a PickedImage
    void photoOpenFailed();
    void photoSaved();
    void photoDeleteFailed();

private:
    bool begin();
    PhotoEditorTarget target() const;

    std::shared_ptr<FilePickerService> m_files;
    SetPhotoUseCase m_setPhoto;
    DeletePhotoUseCase m_deletePhoto;
    bool m_isLogo = false;
};
