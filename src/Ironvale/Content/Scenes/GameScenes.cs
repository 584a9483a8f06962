/*
 * Fills the scene registry with factories under the names of the scene types, so renaming a type
 * also changes the name it loads by.
 */
using Ironvale.Content.Maps;

namespace Ironvale.Content.Scenes;

/// <summary>Registers every scene that a player's program or a game server can load.</summary>
public static class GameScenes
{
    public static void Register()
    {
        Engine.Objects.Scenes.Register(nameof(StartScene), static () => new StartScene());
        Engine.Objects.Scenes.Register(nameof(AlreadyRunningScene), static () => new AlreadyRunningScene());
        Engine.Objects.Scenes.Register(nameof(GameServerScene), static () => new GameServerScene());
        Engine.Objects.Scenes.Register(nameof(LobbyScene), static () => new LobbyScene());
        // Reflection finds the maps, so a new subclass of BattleMap needs no line here, but it
        // must have a public constructor without parameters. IsSubclassOf leaves out BattleMap
        // itself.
        foreach (var map in typeof(BattleMap).Assembly.GetTypes().Where(static type => type.IsSubclassOf(typeof(BattleMap))))
            Engine.Objects.Scenes.Register(map.Name, () => (Scene)Activator.CreateInstance(map)!);
    }
}
