using Ironvale.Combat.Items;
using Ironvale.Content.Effects;
using Ironvale.Content.Items;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Physics;
using Ironvale.Match;
using Ironvale.Match.Objectives;

namespace Ironvale.Content.Maps.Campaign;

/// <summary>
/// Safes that looters blow up one after the other. A shot opens them, too. The nearest full safe has an arrow. The looters leave it
/// alone, so the player doesn't come in vain, and it also bursts when the player waits beside it.
/// </summary>
internal sealed class Safes : InTurn
{
    /// <summary>The distance within which the arrow moves on to the next coin, in metres.</summary>
    private const float Reach = 9;

    /// <summary>Seconds until all coins have left the safe.</summary>
    private const float BurstTime = 2;

    /// <summary>The distance in metres within which the player waits for a safe.</summary>
    private const float Waiting = 11;

    /// <summary>The distance in metres within which the player can be at the coins before the looters.</summary>
    private const float Near = 30;

    /// <summary>
    /// Another safe is marked only if the way to it is shorter than this share of the way to the present one. Otherwise the arrow
    /// would jump to and fro.
    /// </summary>
    private const float Shorter = 0.6f;

    public static readonly Mesh Full = Body()
        .Plain(0x5C6C86).Box(new(0, 0.95f, 0.7f), new(1.4f, 1.5f, 0.1f), 0.04f)
        .Plain(0xF2B53A).Cylinder(new(0, 1, 0.74f), new(0, 1, 0.88f), 0.3f, sides: 8)
        .Box(new(0.5f, 1, 0.8f), new(0.1f, 0.5f, 0.1f), 0.02f)
        .Box(new(0, 1.87f, 0), new(0.9f, 0.05f, 0.7f), 0.02f)
        .Build("safe");

    public static readonly Mesh Empty = Body()
        .Plain(0x14181F).Box(new(0, 0.95f, 0.7f), new(1.4f, 1.5f, 0.04f), 0.01f)
        .Plain(0x5C6C86).Box(new(0.85f, 0.95f, 1.35f), new(0.1f, 1.5f, 1.4f), 0.04f)
        .Build("empty safe");

    private readonly List<(MissionMark Mark, double Since)> marks = [];
    private SceneObject? shot;
    private SceneObject? marked;
    private SceneObject? arrow;
    private bool hasBegun;

    /// <summary>The number of coins in each safe.</summary>
    public byte Coins { get; set; } = 20;

    protected override bool IsAwaited => marked is not null && DistanceTo(marked) < Waiting;

    /// <summary>The nearest full safe, or null if all are empty.</summary>
    private SceneObject? Nearest
    {
        get
        {
            SceneObject? nearest = null;
            foreach (var safe in Object.Children)
            {
                if (IsFull(safe) && (nearest is null || DistanceTo(safe) < DistanceTo(nearest)))
                    nearest = safe;
            }
            return nearest;
        }
    }

    /// <param name="land">The land on which the safes stand.</param>
    /// <param name="places">
    /// The places of the safes in the order in which they burst, and the directions of their doors in degrees.
    /// </param>
    public static void Place(HeightField land, params (float X, float Z, float Heading)[] places)
    {
        var safes = new SceneObject("Safes");
        foreach (var (x, z, heading) in places)
        {
            var safe = new SceneObject("Safe", safes) { Layer = GameLayers.Environment };
            safe.SetPose(land.On(x, z), Rotations.FromEuler(0, heading, 0));
            safe.Add(new MeshRenderer { Mesh = Full });
            safe.Add(new BoxCollider { Centre = new Vector3(0, 0.95f, 0), Size = new Vector3(1.7f, 1.9f, 1.4f) });
            // Explosions pass over the scenery, so a shell around the safe notices them.
            var shell = new SceneObject("Shell", safe) { Layer = GameLayers.Destructible };
            shell.Add(new BoxCollider { Centre = new Vector3(0, 0.95f, 0), Size = new Vector3(1.8f, 2, 1.5f) });
            shell.Add<SafeShell>();
        }
        safes.Add(new Safes { Repeats = true, QuickPause = 7 });
    }

    /// <summary>Builds a safe without what is in its front.</summary>
    private static MeshBuilder Body() =>
        new MeshBuilder().Vary(0.05f).Plain(0x3E4A5E).Box(new(0, 0.95f, 0), new(1.7f, 1.8f, 1.4f), 0.08f);

    public override void unSpawn()
    {
        base.unSpawn();
        foreach (var safe in Object.Children)
            ShellOf(safe).Refill();
        foreach (var (mark, _) in marks)
            mark.Object.Destroy();
        marks.Clear();
        Mark(null);
        shot = null;
        hasBegun = false;
    }

    /// <summary>
    /// Makes a safe burst now, because a shot has hit it. Its coins fly to the player, before looters can take them.
    /// </summary>
    public void Open(SceneObject safe) => shot = safe;

    /// <summary>The looters take the next full safe. They leave the marked one to the player, who may be on the way there.</summary>
    protected override SceneObject? Choose(SceneObject turn) => IsAwaited ? marked
        : Object.Children.Skip(turn.SiblingIndex).Concat(Object.Children)
            .FirstOrDefault(safe => safe != marked && IsFull(safe));

    protected override void Happen(SceneObject place)
    {
        hasBegun = true;
        var coins = Burst(place);
        if (DistanceTo(place) < Near)
            marks.Add((MissionArrow.OfPlace.Place(coins).Require<MissionMark>(), Clock.GameTime));
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        if (shot is { } safe)
        {
            shot = null;
            if (GameManager.OwnTank is { IsAlive: true, m_Instance: var player })
                Victories.Add(CoinsOf(safe), player, isFromAfar: true);
            Burst(safe);
        }
        if (hasBegun)
            MarkNearest();
        FollowCoins();
    }

    private static SafeShell ShellOf(SceneObject safe) => safe.GetInTree<SafeShell>()!;

    private static bool IsFull(SceneObject safe) => ShellOf(safe).BurstAt is null;

    private static float DistanceTo(SceneObject safe) => GameManager.OwnTank is { m_Instance: var player }
        ? Vector3.Distance(player.Position, safe.Position)
        : float.PositiveInfinity;

    /// <summary>The place in front of a safe where its coins come out.</summary>
    private static Vector3 CoinsOf(SceneObject safe) => safe.Position + safe.Forward * 2.5f;

    private Vector3 Burst(SceneObject safe)
    {
        ShellOf(safe).Burst();
        var at = CoinsOf(safe);
        CoinParty.Burst(CoinShower.Heap, at, safe.Rotation, Coins);
        EffectParts.Play(Blasts.EquipmentDeath, safe.Position + safe.Forward, safe.Rotation);
        return at;
    }

    private void MarkNearest()
    {
        if (Nearest is not { } nearest)
            Object.Children.Select(ShellOf).MinBy(static shell => shell.BurstAt)!.Refill();
        else if (marked is null || !IsFull(marked) || DistanceTo(nearest) < DistanceTo(marked) * Shorter)
            Mark(nearest);
    }

    private void Mark(SceneObject? safe)
    {
        if (safe == marked)
            return;
        marked = safe;
        arrow.Alive()?.Destroy();
        arrow = safe is null ? null : MissionArrow.OfPlace.Place(safe.Position);
    }

    /// <summary>Moves each arrow to the next coin, and removes it after the last one.</summary>
    private void FollowCoins()
    {
        for (var i = marks.Count - 1; i >= 0; i--)
        {
            var (mark, since) = marks[i];
            if (CoinParty.FindCoin(mark.Position, Reach) is { } coin)
            {
                mark.Position = coin;
            }
            else if (Clock.HasPassed(since, BurstTime))
            {
                mark.Object.Destroy();
                marks.RemoveAt(i);
            }
        }
    }
}
