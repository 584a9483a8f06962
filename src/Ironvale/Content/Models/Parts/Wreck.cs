using Ironvale.Combat.Rendering;
using Ironvale.Content.Effects;
using Ironvale.Content.Looks;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Physics;
using Ironvale.Engine.Pooling;

namespace Ironvale.Content.Models;

/// <summary>
/// What stays of a vehicle for a while: it burns, its turret flies off and lands beside it, and at last it sinks into the ground.
/// It is only seen, and in nobody's way.
/// </summary>
public sealed class Wreck : Component
{
    private const int MostParts = 10;
    private const float BurnTime = 7;
    private const float SinkTime = 2.5f;
    private const float SinkDepth = 2.6f;
    private const float Gravity = 14;

    private static readonly int _Soot = PropertySet.Id(nameof(_Soot));
    private static readonly Color Char = Color.FromRgb(0x5A5450);

    // Of its own, so that a match runs the same whether it is seen or not.
    private static readonly RandomSource Chance = new(1);

    private static readonly Template Template = new("Wreck", static wreck =>
    {
        var parts = wreck.Add<Wreck>();
        parts.Turret = new SceneObject("Turret", wreck);
        for (var i = 0; i < MostParts; i++)
        {
            parts.Shown.Add(new SceneObject("Part", wreck).Add<MeshRenderer>(static part =>
            {
                part.Material = Camouflage.Armour;
                part.Paint = Char;
                part.Properties.Set(_Soot, 1);
            }));
        }
        var fire = new SceneObject("Fire", wreck)
        {
            LocalPosition = new(0, 1.1f, 0),
            LocalRotation = Rotations.Look(Vector3.UnitY),
        };
        fire.Add(new ParticleSystem
        {
            Settings = ParticleKinds.Fire with
            {
                Loops = false,
                Duration = BurnTime - 2,
                PerSecond = 16,
                Radius = 0.5f,
                Size = new(0.5f, 0.9f),
            },
        });
        new SceneObject("Smoke", fire).Add(new ParticleSystem
        {
            Settings = DamageSmoke.Column with { Loops = false, Duration = BurnTime },
        });
    });

    private double diedAt;
    private Vector3 flight;
    private Vector3 spin;
    private Vector3 turretFrom;
    private float landing;

    /// <summary>Carries what flies off.</summary>
    public SceneObject Turret { get; set; } = null!;

    public List<MeshRenderer> Shown { get; set; } = [];

    /// <summary>Puts the wreck of a vehicle where its model stands.</summary>
    public static void Leave(Pool pool, SceneObject model)
    {
        var wreck = pool.Take(Template, model.Position, model.Rotation);
        wreck.Require<Wreck>().TakeOver(model.Require<LandVehicleRender>());
        pool.GiveBack(wreck, BurnTime + SinkTime);
    }

    protected override void OnFrame()
    {
        var time = (float)(Clock.GameTime - diedAt);
        var now = turretFrom + flight * time - new Vector3(0, Gravity / 2 * time * time, 0);
        if (time < 0.2f || now.Y > landing)
        {
            Turret.Position = now;
            Turret.LocalRotation = Rotations.FromEuler(spin.X * time, spin.Y * time, spin.Z * time);
        }
        if (time > BurnTime)
            Object.Position -= new Vector3(0, SinkDepth / SinkTime * Clock.FrameTime, 0);
    }

    private void TakeOver(LandVehicleRender look)
    {
        diedAt = Clock.GameTime;
        Turret.SetPose((look.m_Turrent ?? look.Object).Position, look.Object.Rotation);
        turretFrom = Turret.Position;
        // Far enough to clear the hull.
        flight = Vector3.Transform(
            new Vector3(0, Chance.Between(7.5f, 9.5f), Chance.Between(2.4f, 3.4f)),
            Rotations.FromEuler(0, Chance.Between(0, 360), 0));
        spin = new Vector3(Chance.Between(-120, 120), Chance.Between(-200, 200), Chance.Between(-120, 120));
        landing = GroundBelow(turretFrom + flight) + 0.35f;
        var used = 0;
        foreach (var part in look.Object.GetAllInTree<MeshRenderer>(includeInactive: true))
        {
            if (used == MostParts || part.Mesh is null || part.Material.Surface != Surface.Solid || part.Mesh == LeaderFlag.Mesh)
                continue;
            var shown = Shown[used++];
            shown.Mesh = part.Mesh;
            var isOnTurret = look.m_Turrent is { } turret && IsBelow(part.Object, turret);
            shown.Object.SetParent(isOnTurret ? Turret : Object, keepWorldPose: false);
            shown.Object.SetPose(part.Object.Position, part.Object.Rotation);
        }
        for (; used < MostParts; used++)
            Shown[used].Mesh = null;
    }

    private static bool IsBelow(SceneObject? part, SceneObject above)
    {
        while (part is not null && part != above)
            part = part.Parent;
        return part is not null;
    }

    private static float GroundBelow(Vector3 place) =>
        Probe.Ray(
            place + Vector3.UnitY * 2, -Vector3.UnitY, 20, 1 << GameLayers.Ground | 1 << GameLayers.Environment, out var hit,
            triggers: false)
            ? hit.Point.Y
            : place.Y;
}
