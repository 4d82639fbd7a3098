// Memory that libraries don't free:
// - Qt 6.4's software renderer: the textures of a closed window
// - Qt 6.8 on X11: a question to the desktop at the start of the program
// - the media library: a part of each lost connection
// - GStreamer's plugin for PipeWire: the settings of a stream
// - D-Bus: calls without a reply at the end of the program
// - GLib: its first table of names. It's allocated while the dynamic loader starts GLib, so the
//   loader's file is named here. The loader's functions have names only if the C library's symbols
//   are installed.
// - OpenSSL: the data of a thread that ends together with the program
// - libsecret: a few bytes of a service that has ended
// - libproxy: a part of each answer
extern "C" const char* __lsan_default_suppressions()
{
    return "leak:QSGTexture::QSGTexture\nleak:QGenericUnixServices\nleak:libmedia.so\n"
           "leak:libgstpipewire.so\nleak:libdbus-1.so\nleak:ld-linux\nleak:libcrypto.so\n"
           "leak:libsecret-1.so\nleak:libpxbackend";
}
