#pragma once

class ServiceContainer;

// People that the avatars in the catalogue of controls can show without a signed-in user.
void registerGallery(ServiceContainer& container);
