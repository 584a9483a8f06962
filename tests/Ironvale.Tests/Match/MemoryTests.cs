/*
 * Plays matches, leaves them for the lobby and then checks what has outlived them. One test holds
 * weak references to the map's ways and the scene's components and looks at them after a garbage
 * collection; the other compares the leftovers before and after several levels. Both wait for the
 * lobby's scene and let the loop run for one more second before they measure.
 */
using System.Runtime.CompilerServices;
using Ironvale.Engine.Navigation;
using Ironvale.Match;
using Ironvale.Match.Rules;
using Ironvale.Online;

namespace Ironvale.Tests.Match;

public class MemoryTests : MatchTest
{
    [Fact]
    public void A_finished_match_leaves_neither_its_map_nor_its_units_in_memory()
    {
        var (map, components) = Play();
        GameLoop.StepFor(1);
        GC.Collect();
        // Counts components that the game has destroyed but that something still refers to; those
        // still alive do not count. The limit below is an integer division: of 2000 components, at
        // most 99 may remain.
        var left = components.Count(static one => one.TryGetTarget(out var component) && !component.IsAlive());
        if (left < components.Count / 20 && !map.IsAlive)
            return;
        Assert.Fail($"""
            Still in memory: {left} of {components.Count} components{(map.IsAlive ? ", and the map's ways" : "")}. What leads there:
            {string.Join('\n', Remembered.Destroyed())}
            """);
    }

    [Fact]
    public void Levels_that_are_played_again_and_left_leave_no_listeners_and_no_units_behind()
    {
        // Ferryman and Night Train forbid to take items.
        PlayTwice("FERRYMAN");
        // One level has been played before this count, so what that first visit leaves is part of
        // the baseline.
        var before = Leftovers.Count();
        foreach (var level in (string[])["NIGHT_TRAIN", "RUNAWAY_ORE", "FERRYMAN"])
            PlayTwice(level);
        Assert.Equal("", string.Join('\n', Leftovers.Count().Except(before)));
    }

    private void PlayTwice(string level)
    {
        StartLevel(level, seed: 1);
        var rules = (SinglePlayerRulesProcessor)GameManager.Instance!.rulesProcessor!;
        // The failed objective brings up the panel for the level's end, which the next step
        // awaits.
        rules.ObjectiveFailed(rules.objectives[0]);
        StepUntil(static () => Windows.m_LevelEndPlayer!.Object.Active);
        GameManager.Instance.HandlePlayAgain();
        StepUntil(static () => GameManager.Instance is { state: GameState.Playing });
        LobbyManager.Instance!.StopClbk();
        StepUntil(static () => Scenes.ActiveName == LobbyManager.lobbyScene);
        GameLoop.StepFor(1);
    }

    // A method of its own, because the caller's local variables would keep the objects in memory.
    [MethodImpl(MethodImplOptions.NoInlining)]
    private (WeakReference Map, List<WeakReference<Component>> Components) Play()
    {
        StartBattle("FreeForAll", "LanternBay");
        GameLoop.StepFor(15);
        Kill(Bots.First(), Own);
        GameLoop.StepFor(1);
        var map = new WeakReference(NavigationMesh.Current);
        var components = Scenes.FindAll<Component>(includeInactive: true).ConvertAll(static one => new WeakReference<Component>(one));
        LobbyManager.Instance!.StopClbk();
        StepUntil(static () => Scenes.ActiveName == LobbyManager.lobbyScene);
        return (map, components);
    }
}
