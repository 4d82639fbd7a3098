// Qt 6.4's software renderer forgets the pictures of a closed window.
extern "C" const char* __lsan_default_suppressions()
{
    return "leak:QSGTexture::QSGTexture";
}
