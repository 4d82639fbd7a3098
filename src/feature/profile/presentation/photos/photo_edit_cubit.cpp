#include "feature/profile/presentation/photos/photo_edit_cubit.h"

#include "core/api/settled.h"
#include "core/di/service_container.h"

using namespace Qt::StringLiterals;

PhotoEditCubit::PhotoEditCubit(QObject* parent)
    : StateHolder(DialogActionStatus::None, parent)
    , m_files(services().resolve<FilePickerService>())
    , m_setPhoto(services().build<SetPhotoUseCase>())
    , m_deletePhoto(services().build<DeletePhotoUseCase>())
{
}

PhotoEditorTarget PhotoEditCubit::target() const
{
    return m_isLogo ? PhotoEditorTarget::organization : PhotoEditorTarget::user;
}

bool PhotoEditCubit::begin()
{
    if (state() == DialogActionStatus::Processing)
        return false;
    emit(DialogActionStatus::Processing);
    return true;
}

void PhotoEditCubit::choosePhoto(const QString& title, const QString& pictures)
{
    if (!begin())
        return;
    const FileFilter filter{pictures, {u"image/jpeg"_s, u"image/png"_s, u"image/webp"_s}};
    deliver(m_files->pickFile(title, filter), this,
        [this](const std::optional<PlatformAbstractFile>& file) {
            if (!file)
                return emit(DialogActionStatus::None);
            deliver(
                openPickedImage(*file), this, [this](const std::optional<PickedImage>& picture) {
                    emit(DialogActionStatus::None);
                    if (picture)
                        Q_EMIT cropRequested(QVariant::fromValue(*picture));
                    else
                        Q_EMIT photoOpenFailed();
                });
        });
}

void PhotoEditCubit::savePhoto(ImageCropController* crop)
{
    if (!begin())
        return;
    deliver(settled(m_setPhoto(target(), crop->picture().bytes, crop->cropPart()),
                m_isLogo ? "Failed to set company avatar" : "Failed to set avatar"),
        this, [this](const ApiResult<>& result) {
            if (!result)
                return emit(DialogActionStatus::Error);
            emit(DialogActionStatus::None);
            Q_EMIT photoSaved();
        });
}

void PhotoEditCubit::deletePhoto()
{
    if (!begin())
        return;
    deliver(settled(m_deletePhoto(target()),
                m_isLogo ? "Failed to delete company avatar" : "Failed to delete avatar"),
        this, [this](const ApiResult<>& result) {
            emit(DialogActionStatus::None);
            if (!result)
                Q_EMIT photoDeleteFailed();
        });
}
