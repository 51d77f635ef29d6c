#pragma once
#include <string>
#include <vector>

#include "content/addressables/addressable_manager.h"
#include "engine/ui/graphic.h"

/// A picture that is loaded when its window opens and released when the window has closed. Templates list such
/// pictures: `"art": [{ "image": "#seller", "sprite": "swap/Seller" }]`
struct WindowPicture {
    Ref<::Image> Image;
    AssetReference Sprite;

    /// Loads all pictures of a window, which owns the list and awaits this routine.
    static Routine LoadAll(std::vector<WindowPicture>* pictures, std::string key) {
        for (WindowPicture& picture : *pictures) {
            const ::Sprite* sprite = co_await AddressableManager::LoadSprite(&picture.Sprite, key);
            picture.Image->SetSprite(sprite);
        }
    }
    static void Describe(auto& f) {
        f("image", &WindowPicture::Image);
        f("sprite", &WindowPicture::Sprite);
    }
};
