// Qt 6.4's software renderer forgets the pictures of a closed window, and the media library a part
// of each connection that was lost.
extern "C" const char* __lsan_default_suppressions()
{
    return "leak:QSGTexture::QSGTexture\nleak:libmedia.so";
}
