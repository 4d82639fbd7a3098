// Memory that libraries don't free:
// - Qt 6.4's software renderer: the textures of a closed window
// - the media library: a part of each lost connection
// - GStreamer's plugin for PipeWire: the settings of a stream
// - D-Bus: calls without a reply at the end of the program
// - GLib: its first table of names. It's allocated while the dynamic loader starts GLib, so the
//   loader's file is named here. The loader's functions have names only if the C library's symbols
//   are installed.
// - OpenSSL: the data of a thread that ends together with the program
// - libsecret: a few bytes of a service that has ended
extern "C" const char* __lsan_default_suppressions()
{
    return "leak:QSGTexture::QSGTexture\nleak:libmedia.so\nleak:libgstpipewire.so\n"
           "leak:libdbus-1.so\nleak:ld-linux\nleak:libcrypto.so\nleak:libsecret-1.so";
}
