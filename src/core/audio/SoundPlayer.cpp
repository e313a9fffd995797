/*
 * Turns one clip path into playing items. Sounds without a place draw sources from a pool on the
 * player's own object, while a sound carried by another object gets a new source there. `GC` ends
 * what no longer plays, and `onSoundOver` then takes each item out of the group and this player.
 */
#include "core/audio/SoundPlayer.h"

#include <algorithm>

#include "core/audio/AudioManager.h"
#include "core/defines/SysPathDefine.h"
#include "core/resources/ResourceManager.h"

namespace Game::inline Core::inline Audio {
namespace {

constexpr float CarriedSoundReach = 30;
constexpr float Everywhere = 10000;

}  // namespace

SoundPlayer::SoundPlayer(std::string url)
    : urlStr(std::move(url)),
      clip(ResourceManager::Instance().LoadResource<SoundClip>(SysPathDefine::AudioConfigPath + urlStr + ".mp3")) {
    PlayObject();
}

std::shared_ptr<SoundItem> SoundPlayer::playSound(bool loop, bool onLoadOver, const Ref<SceneObject>& obj) {
    if (onLoadOver && !loop) return nullptr;
    auto item = std::make_shared<SoundItem>(*this, GetNextAudioSource(obj), loop);
    item->SetVolume(_volume);
    allChannel.push_back(item);
    // Kept apart from the items, so the time of the last start is still known once they are gone.
    lastStart_ = item->lastPlayTime();
    return item;
}

bool SoundPlayer::isPlaying() const {
    return std::ranges::any_of(allChannel, &SoundItem::Playing);
}

void SoundPlayer::StopAll() {
    for (const auto& item : allChannel) item->Stop();
    GC();
}

void SoundPlayer::GC() {
    // Goes through a copy, because `Destroy` comes back to `onSoundOver`, which erases from
    // `allChannel`.
    for (const auto& item : std::vector(allChannel)) {
        if (!item->Playing()) item->Destroy();
    }
}

void SoundPlayer::Release() {
    if (playObject) playObject->DestroyNow();
    // The exchange empties the member as the clip is given back, so `Length` is 0 from then on.
    ResourceManager::Instance().ReleaseResource(std::exchange(clip, nullptr), /*bDestroy=*/true);
}

Ref<SoundSource> SoundPlayer::GetNextAudioSource(const Ref<SceneObject>& go) {
    if (go) {
        return go->Add<SoundSource>(
            SoundSource::Authored{.clip = clip, .blend = 1, .minDistance = 0, .maxDistance = CarriedSoundReach});
    }

    std::erase(unUsedPool, nullptr);
    // The pool grows only when no source is free, so it ends up as large as the most sounds that
    // overlapped.
    if (unUsedPool.empty()) unUsedPool.push_back(PlayObject().Add<SoundSource>(SoundSource::Authored{.clip = clip}));
    const Ref<SoundSource> source = unUsedPool.back();
    unUsedPool.pop_back();

    // Its last sound may have been muted, or placed in the world.
    source->SetMuted(false);
    source->SetBlend(0);
    source->SetDistances(Everywhere, Everywhere);
    source->SetEnabled(true);
    return source;
}

void SoundPlayer::onSoundOver(const SoundItem& item) {
    if (const Ref<SoundSource> source = item.GetAudioSource()) {
        // The owner tells the two kinds apart: a source on the player's object is switched off and
        // pooled, one on a foreign object is destroyed so that it does not pile up there.
        if (playObject == &source->Owner()) {
            source->SetEnabled(false);
            unUsedPool.push_back(source);
        } else {
            source->DestroyNow();
        }
    }
    if (item.Group()) item.Group()->onSoundOver(item);
    std::erase_if(allChannel, [&](const auto& other) { return other.get() == &item; });
}

SceneObject& SoundPlayer::PlayObject() {
    // Made again when the reference is empty, so callers can rely on an object.
    if (!playObject) playObject = SceneObject::Create(urlStr, AudioManager::Instance().soundPlayerObject());
    return *playObject;
}

}  // namespace Game::inline Core::inline Audio
