/*
 * Parses the arguments, without the program's name, and lets the engine call `StartGame`;
 * arguments that don't parse end in exit code 2.
 */
#include "engine/app/App.h"
#include "main/Game.h"

int main(int argc, char** argv) {
    auto options = Engine::AppOptions::Parse({argv + 1, argv + argc});
    if (!options) return 2;
    options->settingsPrefix = "YURBEL_";
    return Engine::App::Run(*options, Game::StartGame);
}
