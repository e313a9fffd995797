/*
 * Starts sounds for one group and keeps its volume, share and mute flag applied to all that are
 * registered. `Play` gets the clip's player from the `AudioManager`, lets it make the item, then
 * registers the item here. The item stays until its player reports it over through `onSoundOver`.
 */
#include "core/audio/SoundGroup.h"

#include "core/audio/AudioManager.h"
#include "core/defines/SysPathDefine.h"
#include "engine/base/Clock.h"

namespace Game::inline Core::inline Audio {

// The comparison reads the member, which is declared first and so already filled; the parameter
// has been moved from by then.
SoundGroup::SoundGroup(std::string groupName, bool mute)
    : _groupName(std::move(groupName)),
      _mute(mute),
      singleChangleDuration(_groupName == SysPathDefine::AudioMatchGroup ? 100 : 0) {}

void SoundGroup::SetVolume(float volume) {
    if (std::exchange(_voi, volume) == volume) return;
    // Setting an item's own volume again makes it work out the product with the new group values.
    for (const auto& item : allChannel) item->SetVolume(item->volume());
}

void SoundGroup::SetShare(float share) {
    if (std::exchange(share_, share) == share) return;
    for (const auto& item : allChannel) item->SetVolume(item->volume());
}

void SoundGroup::SetMute(bool mute) {
    if (std::exchange(_mute, mute) == mute) return;
    for (const auto& item : allChannel) item->SetMute(mute);
}

std::shared_ptr<SoundItem> SoundGroup::Play(std::string_view url, bool loop, const Ref<SceneObject>& obj) {
    if (url.find_first_not_of(" \t\r\n") == url.npos || !MayStart(url)) return nullptr;

    const std::string name(url);
    // In the group "Match", "match_click" becomes "Match/match_click", while a path with its group
    // is kept.
    const bool namesGroup = name.find('/') != name.npos && !name.starts_with('/');
    SoundPlayer& player = AudioManager::Instance().GetPlayer(namesGroup ? name : _groupName + "/" + name);
    const auto item = player.playSound(loop, loadOverToPlay, obj);
    if (!item) return nullptr;

    item->SetMute(_mute);
    addSoundItem(item);
    if (singleChangleDuration != 0) singleChangleCatch[name] = item;
    // The player set the volume before the item had a group; only now do the group's volume and
    // share count.
    item->SetVolume(item->volume());
    return item;
}

void SoundGroup::StopAll() {
    // `Stop` leaves the list alone. `Destroy` would erase from it during this loop.
    for (const auto& item : allChannel) item->Stop();
}

void SoundGroup::addSoundItem(const std::shared_ptr<SoundItem>& item) {
    allChannel.push_back(item);
    item->SetGroup(*this);
}

void SoundGroup::onSoundOver(const SoundItem& item) {
    std::erase_if(singleChangleCatch, [&](const auto& entry) { return entry.second.get() == &item; });
    std::erase_if(allChannel, [&](const auto& other) { return other.get() == &item; });
}

bool SoundGroup::MayStart(std::string_view url) const {
    // A sound started at 10 and still playing is refused at 40, since 30 is below 100, and may
    // start again from 110 on.
    const auto last = singleChangleCatch.find(url);
    return last == singleChangleCatch.end() || !last->second->Playing() ||
           Clock::GameTime() - last->second->lastPlayTime() >= singleChangleDuration;
}

}  // namespace Game::inline Core::inline Audio
