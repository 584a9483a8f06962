using System.Numerics;
using Ironvale.Combat.Items;
using Ironvale.Combat.Mines;
using Ironvale.Content.Maps.Emberworks;
using Ironvale.Engine.Input;
using Ironvale.Engine.Maths;
using Ironvale.Engine.Objects;
using Ironvale.Engine.Physics;
using Ironvale.Engine.Platform;
using Ironvale.Foundation;
using Ironvale.Infantry;
using Ironvale.Match;
using Ironvale.Online;

namespace Ironvale.Bench;

/// <summary>
/// Battles with bots in several modes on each map, in which the places of mines, pick-ups, coins and soldiers are compared with
/// the ground and the rocks. "-log 1" prints each mine, pick-up and soldier that is in the ground or a rock, and "-coins 1" each
/// such coin. "-battles" sets how many battles there are on each map, "-seconds" their greatest length, and "-seed" the random
/// numbers of the first battle.
/// </summary>
public sealed class Sunken : FaultSearch
{
    // Metres by which a thing may lie in uneven ground.
    private const float Unevenness = 0.25f;

    private readonly Dictionary<SceneObject, string> seen = [];
    private readonly Dictionary<string, (int All, int Wrong)> counts = [];

    public override string Question => "Do mines, pick-ups, coins and soldiers stay out of the ground and the rocks?";

    protected override void Search(string map)
    {
        Battle.StartServer();
        for (var battle = 0; battle < Option("-battles", 7); battle++)
            Play(map, battle);
        foreach (var (kind, (all, wrong)) in counts.OrderBy(static one => one.Key))
            ReportFaults($"{kind}: wrong looks of {all}", wrong);
    }

    private void Play(string map, int battle)
    {
        Battle.StepUntil(static () => Scenes.ActiveName == LobbyManager.lobbyScene);
        RandomSource.Shared.Seed(Option("-seed", 1) + battle);
        var settings = GameSettings.Instance!;
        LobbyManager.Instance!.PlayAgainstBots(map, battle % settings.modeList.Count);
        settings.updateMathGame(settings.currentMatchGame with { MaxSize = Battle.Places });
        Battle.StepUntil(static () => GameManager.Instance is { state: GameState.Playing });
        InputFeed.Release(Key.W);
        InputFeed.Press(Key.W);
        seen.Clear();
        var end = Clock.GameTime + Option("-seconds", 180);
        while (Clock.GameTime < end && GameManager.Instance is { gameIsFinished: false })
        {
            GameLoop.StepFor(0.2);
            foreach (var mine in MineActivation.s_List.Where(static one => !one.m_Explosion.exploded))
                Look("mines", mine.Object, height: 0);
            foreach (var pickup in Scenes.FindAll<PeakupObject>())
                Look("pick-ups", pickup.Object, height: 0);
            foreach (var shower in CoinParty.s_List.Where(static one => one.Object.ActiveInTree))
                LookAtCoins(shower);
            foreach (var soldier in Soldier.s_Soldiers)
            {
                if (soldier.Object.ActiveInTree && !soldier.health.IsDeath()
                    && soldier.ragdollManager.state != RagdollManager.RagdollState.ragdolled)
                    Look("soldiers", soldier.Object, height: 0.9f);
            }
        }
        if (GameManager.Instance is { gameIsFinished: false } match)
            match.ExiteGame(abandon: true);
    }

    private void Look(string kind, SceneObject thing, float height)
    {
        var at = thing.Position;
        var (all, wrong) = counts.GetValueOrDefault(kind);
        var fault = FaultAt(at, MathF.Max(height, Unevenness));
        counts[kind] = (all + 1, wrong + (fault is null ? 0 : 1));
        var before = seen.GetValueOrDefault(thing, "");
        seen[thing] = $"{at:0.00}{(fault is null ? "" : "!")}";
        if (fault is not null && !before.EndsWith('!') && StartOptions.Has("-log"))
            Console.WriteLine($"  {Clock.GameTime:0.0} {thing.Name} #{thing.Activations} at {at:0.00}, before {before}: {fault}");
    }

    private void LookAtCoins(CoinParty shower)
    {
        foreach (ref var coin in shower.m_coinSystem.Particles)
        {
            if (Vector3.Distance(coin.Position, shower.Position) > 30)
                continue;
            var (all, wrong) = counts.GetValueOrDefault("coins");
            var fault = FaultAt(coin.Position, Unevenness);
            counts["coins"] = (all + 1, wrong + (fault is null ? 0 : 1));
            if (fault is not null && StartOptions.Has("-coins"))
                Console.WriteLine(
                    $"  {Clock.GameTime:0.0} coin of {shower.Position:0.00}, floor {shower.floorHeight:0.00}, "
                        + $"at {coin.Position:0.00}: {fault}");
        }
    }

    private static string? FaultAt(Vector3 at, float height)
    {
        if (!Probe.Ray(at + Vector3.UnitY * Unevenness, -Vector3.UnitY, 40, 1 << GameLayers.Ground, out _, triggers: false))
            return "below the ground";
        var near = new List<Collider>();
        Probe.Overlap(at + Vector3.UnitY * height, 0.02f, GameLayers.Scenery, near, triggers: false);
        // A train above a mine or coin is no fault, since both may lie between its rails.
        return near.Find(static one => one is not MeshCollider && one.Entity.Get<SlagTrain>() is null) is { } solid
            ? $"inside {solid.Object.Name}, whose top is at {solid.Bounds.Max.Y:0.00}"
            : null;
    }
}
