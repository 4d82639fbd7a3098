// Qt 6.4's software renderer forgets the pictures of a closed window, the media library a part of
// each connection that was lost, GStreamer's plugin for PipeWire the settings of a stream, the bus
// what nobody has answered before the end, OpenSSL what belongs to a thread that ends together with
// the program, libsecret a few bytes of a service that has ended, and GLib its first table of
// names. That one is made while the loader starts GLib: the loader's file has its name everywhere,
// its functions only where the C library's symbols are.
extern "C" const char* __lsan_default_suppressions()
{
    return "leak:QSGTexture::QSGTexture\nleak:libmedia.so\nleak:libgstpipewire.so\n"
           "leak:libdbus-1.so\nleak:ld-linux\nleak:libcrypto.so\nleak:libsecret-1.so";
}
