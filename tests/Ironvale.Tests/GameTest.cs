using Ironvale.Engine.Graphics;
using Ironvale.Profile.Saving;

namespace Ironvale.Tests;

/// <summary>An empty, repeatable world with the game's layers, on a device without a saved profile.</summary>
public abstract class GameTest : World
{
    protected GameTest()
    {
        Window.Resize(1280, 720);
        GameWorld.Begin(seed: 1, date: new DateTime(2030, 1, 1, 12, 0, 0, DateTimeKind.Utc));
        if (!Directory.Exists(DataFolder.Path))
            return;
        foreach (var file in Directory.GetFiles(DataFolder.Path, JsonSaver.s_Filename + "*"))
            File.Delete(file);
    }
}
