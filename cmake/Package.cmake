# The Debian package of the program, which ./package builds
set(CPACK_GENERATOR DEB)
set(CPACK_PACKAGE_CONTACT "Orvo <${ORVO_emails_support}>")
set(CPACK_PACKAGE_DESCRIPTION_SUMMARY "Business messenger")
set(CPACK_STRIP_FILES ON)
set(CPACK_DEBIAN_FILE_NAME DEB-DEFAULT)
set(CPACK_DEBIAN_PACKAGE_RELEASE ${ORVO_BUILD_NUMBER})
set(CPACK_DEBIAN_PACKAGE_SECTION net)
set(CPACK_DEBIAN_PACKAGE_SHLIBDEPS ON)
# Packages that the program loads or starts at run time, and the Qt version whose private headers it
# was built with. The session manager comes first: after gstreamer1.0-pipewire, apt would choose one
# that installs a second sound server on desktops with PulseAudio. Where Debian 12 has another name
# for a package, it comes second.
string(JOIN ", " CPACK_DEBIAN_PACKAGE_DEPENDS
    "pipewire-media-session | wireplumber"
    "qt6-declarative-private-abi (= ${Qt6_VERSION}) | qt6-declarative-abi (= ${Qt6_VERSION})"
    "qt6-svg-plugins | libqt6svg6 (<< 6.8)" ca-certificates desktop-file-utils
    fonts-noto-color-emoji gstreamer1.0-pipewire gstreamer1.0-plugins-bad gstreamer1.0-plugins-base
    gstreamer1.0-plugins-good hunspell-en-us hunspell-pl libcanberra-pulse
    qml6-module-qt-labs-folderlistmodel qml6-module-qt-labs-platform qml6-module-qtqml
    qml6-module-qtqml-models qml6-module-qtqml-workerscript qml6-module-qtquick
    qml6-module-qtquick-controls qml6-module-qtquick-dialogs qml6-module-qtquick-layouts
    qml6-module-qtquick-templates qml6-module-qtquick-window qt6-image-formats-plugins qt6-wayland
    sound-theme-freedesktop xdg-utils)
include(CPack)
