using Ironvale.Combat.Rendering;
using Ironvale.Combat.Scenery;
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
/// the ground. A vehicle that drowns stays whole and keeps its colour until it goes under. An aircraft first spins down in
/// flames, and explodes where it hits the ground. Wrecks are only visible; they stop nothing.
/// </summary>
public sealed class Wreck : Component
{
    private const int MostParts = 10;
    private const float BurnTime = 7;

    /// <summary>The seconds in which the vehicle's colour turns into that of burnt metal.</summary>
    private const float CharTime = 2.2f;

    /// <summary>The seconds in which the hot metal stops glowing.</summary>
    private const float CoolTime = 3;

    private const float SinkTime = 2.5f;

    /// <summary>The metres that a wreck sinks, so that even its aerials go under.</summary>
    private const float SinkDepth = 4;

    /// <summary>The distance in metres within which a wreck gives way to a new vehicle.</summary>
    private const float Size = 4;

    private const float Gravity = 14;

    /// <summary>How far above the place of a drowned vehicle its wreck appears, in metres.</summary>
    private const float Buoyancy = 0.5f;

    // Where the fire burns: in the middle of a burnt hull, or on the engine of a drowned vehicle, which keeps its turret.
    private static readonly Vector3 HullPlace = new(0, 1.1f, 0);
    private static readonly Vector3 EnginePlace = new(0, 1, -1.9f);

    /// <summary>The length in metres of the ray that finds the ground below a vehicle.</summary>
    private const float HighestFlight = 100;

    /// <summary>A wreck falls if it is more than this number of metres above the ground.</summary>
    private const float LeastFall = 1;

    /// <summary>A vehicle in water sinks if it is more than this number of metres above the ground.</summary>
    private const float LeastSink = 0.5f;

    private static readonly int _Soot = PropertySet.Id(nameof(_Soot));
    private static readonly int _DestructUV = PropertySet.Id(nameof(_DestructUV));
    private static readonly int _Heat = PropertySet.Id(nameof(_Heat));
    private static readonly Color Char = Color.FromRgb(0x857A72);

    // Wrecks have a random source of their own. They exist only on devices with a window, so they must not influence what else
    // happens in a match.
    private static readonly RandomSource Chance = new(2);

    /// <summary>The smoke that the turret draws behind it.</summary>
    private static readonly ParticleSettings Trail = ParticleKinds.Smoke with
    {
        Loops = false,
        Duration = 1.2f,
        PerSecond = 26,
        Lifetime = new(0.45f, 0.9f),
        Speed = new(0, 0.5f),
        Size = new(0.4f, 0.75f),
        ColourOverLife = new(
            (0, Color.FromRgb(0xFF9A30)), (0.16f, Color.FromRgb(0x4A2A20)), (0.4f, Color.FromRgb(0x35302E)),
            (1, Color.FromRgb(0x8A8480))),
    };

    private static readonly Template Template = new("Wreck", static wreck =>
    {
        var parts = wreck.Add<Wreck>();
        parts.Turret = new SceneObject("Turret", wreck);
        new SceneObject("Trail", parts.Turret).Add(new ParticleSystem { Settings = Trail });
        parts.Hole = new SceneObject("Hole", wreck);
        parts.Hole.Add(new MeshRenderer { Mesh = TornRing.Mesh });
        for (var i = 0; i < MostParts; i++)
        {
            parts.Shown.Add(new SceneObject("Part", wreck).Add<MeshRenderer>(static part =>
            {
                part.Material = Camouflage.Armour;
            }));
        }
        var fire = new SceneObject("Fire", wreck) { LocalRotation = Rotations.Look(Vector3.UnitY) };
        parts.Fire = fire;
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
    private Tumble tumble;
    private bool hasCrashed;
    private bool isAfloat;

    static Wreck() => GameLoop.Resetting += static () =>
    {
        All.Clear();
        StayVisible = false;
    };

    /// <summary>Whether no wreck sinks for now, because the player looks at the scene at the end of a level.</summary>
    public static bool StayVisible { get; set; }

    /// <summary>The places of all wrecks.</summary>
    public static IEnumerable<Vector3> Places => All.Select(static wreck => wreck.Position);

    /// <summary>The object that carries the parts that fly off.</summary>
    public SceneObject Turret { get; set; } = null!;

    /// <summary>What remains on the hull where the turret was.</summary>
    public SceneObject Hole { get; set; } = null!;

    /// <summary>The fire with its smoke.</summary>
    public SceneObject Fire { get; set; } = null!;

    public List<MeshRenderer> Shown { get; set; } = [];

    /// <summary>Whether a vehicle at this place is in deep water, instead of standing on the ground in shallow water.</summary>
    public static bool IsSinking(Vector3 place) =>
        Shallows.DepthAt(place) > 0 && place.Y - GroundBelow(place) > LeastSink;

    /// <summary>Leaves the wreck of a vehicle at the place of its model.</summary>
    /// <param name="pool">The pool of reusable objects from which the wreck is taken.</param>
    /// <param name="model">The vehicle's model.</param>
    /// <param name="killer">The turret flies away from this unit; null for any direction.</param>
    public static void Leave(Pool pool, SceneObject model, SceneObject? killer = null)
    {
        var wreck = pool.Take(Template, model.Position, model.Rotation).Require<Wreck>();
        var away = model.Position - (killer.Alive()?.Position ?? model.Position);
        var heading = away.X * away.X + away.Z * away.Z > 1
            ? MathF.Atan2(away.X, away.Z) / Rotations.ToRadians + Chance.Between(-35, 35)
            : Chance.Between(0, 360);
        wreck.TakeOver(model.Require<BaseRender>(), heading);
    }

    /// <summary>Leaves the wreck of a vehicle that fell into deep water. It tilts, and goes under after a while.</summary>
    public static void LeaveAfloat(Pool pool, SceneObject model)
    {
        var wreck = pool.Take(Template, model.Position, model.Rotation).Require<Wreck>();
        wreck.isAfloat = true;
        wreck.diedAt = Clock.GameTime;
        wreck.hasCrashed = true;
        wreck.Fire.LocalPosition = EnginePlace;
        var place = model.Position + Vector3.UnitY * Buoyancy;
        wreck.hull = new Path(place, model.Rotation, default, new(-50, 0, 35), place.Y - 0.2f);
        wreck.turret = wreck.hull;
        wreck.Show(model, part: null);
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
        if (StayVisible && Clock.GameTime - diedAt > hull.Seconds + BurnTime)
            diedAt += Clock.FrameTime;
        var time = (float)(Clock.GameTime - diedAt);
        var sinking = MathF.Max(0, time - hull.Seconds - BurnTime);
        if (sinking >= SinkTime)
        {
            Pool.Find(Util.k_Pool)?.GiveBack(Object);
            return;
        }
        var sunk = Vector3.UnitY * (SinkDepth / SinkTime * sinking);
        hull.Place(Object, time, sunk);
        turret.Place(Turret, time, sunk);
        if (!isAfloat)
            Turret.Rotation = tumble.At(MathF.Min(1, time / turret.Seconds)) * turret.Turned;
        Burn(MathF.Min(1, time / CharTime), 0.8f * MathF.Max(0, 1 - time / CoolTime));
        if (hasCrashed || time < hull.Seconds)
            return;
        hasCrashed = true;
        EffectParts.Play(Blasts.Crash, Position, Quaternion.Identity);
    }

    private void TakeOver(BaseRender look, float heading)
    {
        diedAt = Clock.GameTime;
        isAfloat = false;
        Fire.LocalPosition = HullPlace;
        var part = look.FliesOff.Alive();
        var place = look.Object.Position;
        var ground = GroundBelow(place);
        var falls = place.Y - ground > LeastFall;
        hasCrashed = !falls;
        var drift = falls ? SpeedOf(look.Object.Root) with { Y = 0 } : default;
        hull = new Path(place, look.Object.Rotation, drift, falls ? new(25, 260, 30) : default, falls ? ground + 0.3f : place.Y);
        Turret.SetPose((part ?? look.Object).Position, look.Object.Rotation);
        // The turret flies high and mostly across the screen, so that it is seen apart from the hull and its own shadow, but not
        // so far that it hits a house.
        var aside = Tumble.AcrossScreen(Vector3.Transform(Vector3.UnitZ, Rotations.FromEuler(0, heading, 0)), 1);
        var reach = Chance.Between(11, 12);
        if (Probe.Sphere(Turret.Position, 1, aside, reach, 1 << GameLayers.Environment, out var wall, triggers: false))
            reach = MathF.Max(1, wall.Distance);
        var rise = Chance.Between(9, 9.6f);
        var flight = aside * (reach * Gravity / (2 * rise)) + Vector3.UnitY * rise;
        turret = new Path(
            Turret.Position, look.Object.Rotation, flight + drift, default, GroundBelow(Turret.Position + aside * reach) + 0.35f);
        tumble = Tumble.From((part ?? look.Object).Forward, flight);
        Show(look.Object, part);
    }

    /// <summary>Takes over the look of a vehicle.</summary>
    /// <param name="model">The vehicle's model.</param>
    /// <param name="part">The part that flies off; null if none does.</param>
    private void Show(SceneObject model, SceneObject? part)
    {
        // A falling aircraft has lost its rotor, which leaves no hole.
        Hole.Active = part is not null && hasCrashed;
        if (part is not null)
        {
            Hole.Position = part.Position;
            var width = part.Get<MeshRenderer>()?.Mesh?.Bounds.Size.X ?? TornRing.Width;
            Hole.LocalScale = new Vector3(MathF.Min(1, width / TornRing.Width));
        }
        var used = 0;
        foreach (var mesh in model.GetAllInTree<MeshRenderer>(includeInactive: true))
        {
            if (used == MostParts || mesh.Mesh is null || mesh.Material.Surface != Surface.Solid || mesh.Mesh == LeaderFlag.Mesh)
                continue;
            coats[used] = mesh.Paint;
            var shown = Shown[used++];
            shown.Mesh = mesh.Mesh;
            shown.Properties.Set(_DestructUV, mesh.Properties.Get(_DestructUV));
            var isOnTurret = part is not null && IsBelow(mesh.Object, part);
            shown.Object.SetParent(isOnTurret ? Turret : Object, keepWorldPose: false);
            shown.Object.SetPose(mesh.Object.Position, mesh.Object.Rotation);
        }
        for (; used < MostParts; used++)
            Shown[used].Mesh = null;
        Burn(0, 0.5f);
    }

    /// <param name="share">How much of the vehicle is burnt, from 0 to 1.</param>
    /// <param name="heat">How strongly the metal glows, from 0 to 1.</param>
    private void Burn(float share, float heat)
    {
        // The vehicle's colour shows whose it was, so it burns away slowly at first. A drowned vehicle keeps its colour.
        var charred = isAfloat ? 0 : share * share;
        for (var i = 0; i < MostParts; i++)
        {
            Shown[i].Paint = Color.Lerp(coats[i], Char, charred);
            Shown[i].Properties.Set(_Soot, isAfloat ? 0.4f : 0.65f + 0.1f * charred);
            Shown[i].Properties.Set(_Heat, isAfloat ? 0 : heat);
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
    /// <param name="Spin">The axis of the turning. Its length is the speed in degrees per second.</param>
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
                Spin == default ? Turned : Rotations.AboutAxis(Vector3.Normalize(Spin), Spin.Length() * flown) * Turned);
        }
    }
}
