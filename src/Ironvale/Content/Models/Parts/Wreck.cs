using Ironvale.Combat.Rendering;
using Ironvale.Combat.Vehicles;
using Ironvale.Content.Effects;
using Ironvale.Content.Looks;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Physics;
using Ironvale.Engine.Pooling;
using Ironvale.Net;

namespace Ironvale.Content.Models;

/// <summary>
/// What stays of a destroyed vehicle for a while: it burns, its turret flies off and lands beside it, and at last it sinks into
/// the ground. An aircraft first spins down in flames, and explodes where it hits the ground. Wrecks are only visible; they stop
/// nothing.
/// </summary>
public sealed class Wreck : Component
{
    private const int MostParts = 10;
    private const float BurnTime = 7;

    /// <summary>The seconds in which the vehicle's colour turns into that of burnt metal.</summary>
    private const float CharTime = 2.5f;

    private const float SinkTime = 2.5f;
    private const float SinkDepth = 2.6f;

    /// <summary>The distance in metres within which a wreck gives way to a new vehicle.</summary>
    private const float Size = 4;

    private const float Gravity = 14;

    /// <summary>The distance in metres in which the ground below an aircraft is looked for.</summary>
    private const float HighestFlight = 100;

    /// <summary>The height above the ground from which a wreck falls, in metres.</summary>
    private const float LeastFall = 1;

    private static readonly int _Soot = PropertySet.Id(nameof(_Soot));
    private static readonly Color Char = Color.FromRgb(0x6E6660);

    // A random source of its own keeps a match the same, whether its wrecks are shown or not.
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

    private static readonly List<Wreck> All = [];

    private readonly Color[] coats = new Color[MostParts];
    private double diedAt;
    private Path hull;
    private Path turret;
    private bool hasCrashed;

    static Wreck() => GameLoop.Resetting += All.Clear;

    /// <summary>The object that carries the parts that fly off.</summary>
    public SceneObject Turret { get; set; } = null!;

    public List<MeshRenderer> Shown { get; set; } = [];

    /// <summary>Leaves the wreck of a vehicle at the place of its model.</summary>
    public static void Leave(Pool pool, SceneObject model)
    {
        var wreck = pool.Take(Template, model.Position, model.Rotation).Require<Wreck>();
        wreck.TakeOver(model.Require<BaseRender>());
        pool.GiveBack(wreck.Object, wreck.hull.Seconds + BurnTime + SinkTime);
    }

    /// <summary>Removes wrecks near a place where a vehicle appears, so that it doesn't stand in its own wreck.</summary>
    public static void MakeRoom(Vector3 place)
    {
        foreach (var wreck in All.FindAll(wreck => Vector3.Distance(wreck.Position, place) < Size))
            Pool.Find(Util.k_Pool)?.GiveBack(wreck.Object);
    }

    protected override void OnEnabled() => All.Add(this);

    protected override void OnDisabled() => All.Remove(this);

    protected override void OnFrame()
    {
        var time = (float)(Clock.GameTime - diedAt);
        var sunk = Vector3.UnitY * (SinkDepth / SinkTime * MathF.Max(0, time - hull.Seconds - BurnTime));
        hull.Place(Object, time, sunk);
        turret.Place(Turret, time, sunk);
        Burn(MathF.Min(1, time / CharTime));
        if (hasCrashed || time < hull.Seconds)
            return;
        hasCrashed = true;
        EffectParts.Play(Blasts.Crash, Position, Quaternion.Identity);
    }

    private void TakeOver(BaseRender look)
    {
        diedAt = Clock.GameTime;
        var part = look.FliesOff.Alive();
        var place = look.Object.Position;
        var ground = GroundBelow(place);
        var falls = place.Y - ground > LeastFall;
        hasCrashed = !falls;
        var drift = falls ? SpeedOf(look.Object.Root) with { Y = 0 } : default;
        hull = new Path(place, look.Object.Rotation, drift, falls ? new(25, 260, 30) : default, falls ? ground + 0.3f : place.Y);
        Turret.SetPose((part ?? look.Object).Position, look.Object.Rotation);
        // Fast enough to clear the hull.
        var flight = Vector3.Transform(
            new Vector3(0, Chance.Between(7.5f, 9.5f), Chance.Between(2.4f, 3.4f)),
            Rotations.FromEuler(0, Chance.Between(0, 360), 0));
        var spin = new Vector3(Chance.Between(-120, 120), Chance.Between(-200, 200), Chance.Between(-120, 120));
        turret = new Path(
            Turret.Position, look.Object.Rotation, flight + drift, spin, GroundBelow(Turret.Position + flight) + 0.35f);
        var used = 0;
        foreach (var mesh in look.Object.GetAllInTree<MeshRenderer>(includeInactive: true))
        {
            if (used == MostParts || mesh.Mesh is null || mesh.Material.Surface != Surface.Solid || mesh.Mesh == LeaderFlag.Mesh)
                continue;
            coats[used] = mesh.Paint;
            var shown = Shown[used++];
            shown.Mesh = mesh.Mesh;
            var isOnTurret = part is not null && IsBelow(mesh.Object, part);
            shown.Object.SetParent(isOnTurret ? Turret : Object, keepWorldPose: false);
            shown.Object.SetPose(mesh.Object.Position, mesh.Object.Rotation);
        }
        for (; used < MostParts; used++)
            Shown[used].Mesh = null;
        Burn(0);
    }

    /// <param name="share">How much of the vehicle is burnt, from 0 to 1.</param>
    private void Burn(float share)
    {
        for (var i = 0; i < MostParts; i++)
        {
            Shown[i].Paint = Color.Lerp(coats[i], Char, share);
            Shown[i].Properties.Set(_Soot, 0.4f + 0.6f * share);
        }
    }

    private static bool IsBelow(SceneObject? part, SceneObject above)
    {
        while (part is not null && part != above)
            part = part.Parent;
        return part is not null;
    }

    private static Vector3 SpeedOf(SceneObject entity) =>
        entity.Get<ISpeed>()?.currentSpeed ?? entity.Get<Jet>()?.m_CurrentSpeed ?? default;

    private static float GroundBelow(Vector3 place) =>
        Probe.Ray(
            place + Vector3.UnitY * 2, -Vector3.UnitY, HighestFlight,
            GameLayers.Scenery, out var hit, triggers: false)
            ? hit.Point.Y
            : place.Y;

    /// <summary>The flight of a part until it lies still.</summary>
    /// <param name="From">The place where the flight begins.</param>
    /// <param name="Turned">The rotation at the beginning.</param>
    /// <param name="Velocity">The speed at the beginning, in metres per second.</param>
    /// <param name="Spin">The turning about each axis, in degrees per second.</param>
    /// <param name="Landing">The height at which the flight ends.</param>
    private readonly record struct Path(Vector3 From, Quaternion Turned, Vector3 Velocity, Vector3 Spin, float Landing)
    {
        /// <summary>The duration of the flight.</summary>
        public float Seconds { get; } = (Velocity.Y
            + MathF.Sqrt(MathF.Max(0, Velocity.Y * Velocity.Y + 2 * Gravity * (From.Y - Landing)))) / Gravity;

        public void Place(SceneObject what, float time, Vector3 sunk)
        {
            var flown = MathF.Min(time, Seconds);
            what.SetPose(
                From + Velocity * flown - new Vector3(0, Gravity / 2 * flown * flown, 0) - sunk,
                Turned * Rotations.FromEuler(Spin.X * flown, Spin.Y * flown, Spin.Z * flown));
        }
    }
}
