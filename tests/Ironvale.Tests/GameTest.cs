namespace Ironvale.Tests;

/// <summary>An empty, repeatable world with what the game always has.</summary>
public abstract class GameTest : World
{
    protected GameTest() => GameWorld.Begin(seed: 1, date: new DateTime(2030, 1, 1, 12, 0, 0, DateTimeKind.Utc));
}
