using Ironvale.Combat.Items;
using Ironvale.Content.Effects;
using Ironvale.Content.Items;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Physics;
using Ironvale.Match;
using Ironvale.Match.Objectives;

namespace Ironvale.Content.Maps.Campaign;

/// <summary>
/// Safes that burst one after the other, or when a shot hits them. An arrow marks the coins of each. When none are left, it marks
/// the safe that bursts next.
/// </summary>
internal sealed class Safes : InTurn
{
    /// <summary>The distance within which the arrow moves on to the next coin, in metres.</summary>
    private const float Reach = 9;

    /// <summary>Seconds until all coins have left the safe.</summary>
    private const float BurstTime = 2;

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

    /// <summary>The number of coins in each safe.</summary>
    public byte Coins { get; set; } = 20;

    protected override bool IsDone => marks.Count == 0;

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
        safes.Add(new Safes { Repeats = true, QuickPause = 4 });
    }

    /// <summary>Builds a safe without what is in its front.</summary>
    private static MeshBuilder Body() =>
        new MeshBuilder().Vary(0.05f).Plain(0x3E4A5E).Box(new(0, 0.95f, 0), new(1.7f, 1.8f, 1.4f), 0.08f);

    public override void unSpawn()
    {
        base.unSpawn();
        foreach (var safe in Object.Children)
            safe.GetInTree<SafeShell>()!.Refill();
        foreach (var (mark, _) in marks)
            mark.Object.Destroy();
        marks.Clear();
    }

    protected override SceneObject ShowNext(SceneObject place) => MissionArrow.OfPlace.Place(place.Position);

    /// <summary>
    /// Makes a safe burst now, because a shot has hit it. Its coins fly to the player, before looters can take them.
    /// </summary>
    public void Open(SceneObject safe)
    {
        shot = safe;
        TakeTurn(safe);
    }

    protected override void Happen(SceneObject place)
    {
        place.GetInTree<SafeShell>()!.Burst();
        var at = place.Position + place.Forward * 2.5f;
        if (place == shot && GameManager.OwnTank is { IsAlive: true, m_Instance: var player })
            Victories.Add(at, player, isFromAfar: true);
        shot = null;
        CoinParty.Burst(CoinShower.Heap, at, place.Rotation, Coins);
        EffectParts.Play(Blasts.EquipmentDeath, place.Position + place.Forward, place.Rotation);
        marks.Add((MissionArrow.OfPlace.Place(at).Require<MissionMark>(), Clock.GameTime));
    }

    protected override void OnFrame()
    {
        base.OnFrame();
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
