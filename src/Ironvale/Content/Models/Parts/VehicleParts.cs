using Ironvale.Combat.Rendering;
using Ironvale.Content.Looks;
using Ironvale.Engine.Audio;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Physics;

namespace Ironvale.Content.Models;

/// <summary>
/// Puts the look of a land vehicle together. Each vehicle is a class of its own that keeps its template:
/// <code>
/// public static readonly Template Model = VehicleParts.Template("Badger", parts => parts
///     .Body(Hull, new(2.9f, 1.3f, 4.1f)).Tracks(1.18f, new Track(4.1f, 1, 0.56f, 5))
///     .Turret(new(0, 1.3f, 0), Tower, new(1.5f, 0.6f, 1.8f)).Gun(new(0, 0.4f, 0.8f), Barrel, 9, 2.4f));
/// </code>
/// That is all it takes: the catalogue names it, and the gallery's pictures "vehicles" and "outlines" show it. The vehicle stands
/// on y = 0, looks along z and is about 4 metres long. Places are metres in the vehicle's space, or in the turret's where that is
/// said. Only what moves is a part of its own; the rest belongs into the meshes of hull and turret.
/// </summary>
public sealed partial class VehicleParts
{
    private static readonly Color Olive = Color.FromRgb(0x84905C);

    private const float PatternSize = 1.7f;

    /// <summary>Metres, a little more than the navigation mesh expects of its walkers.</summary>
    private const float ClimbedSteps = 0.45f;

    private readonly string name;
    private readonly LandVehicleRender look;
    private readonly ApplyDecal surface;
    private readonly BattleScars scars;
    private readonly SceneObject model;
    private SceneObject? hull;

    private VehicleParts(string name, LandVehicleRender look)
    {
        this.name = name;
        model = look.Object;
        this.look = look;
        surface = model.Add(new ApplyDecal { m_PrefabDecal = Stickers.Template });
        scars = model.Add<BattleScars>();
    }

    /// <param name="b">Takes the shapes.</param>
    /// <param name="isWhole">False for how it looks when the vehicle is badly hit: parts hang, others are lost.</param>
    public delegate void Shape(MeshBuilder b, bool isWhole);

    public static Template Template(string name, Action<VehicleParts> build) => new(name, model =>
    {
        var look = model.Add<LandVehicleRender>();
        look.m_id = name;
        build(new VehicleParts(name, look));
    });

    /// <summary>
    /// The chassis, and the box that others bump into. It stands on the ground, climbs steps and slides past posts.
    /// </summary>
    /// <param name="softness">How much it nods and leans; heavy vehicles do less.</param>
    public VehicleParts Body(Shape shape, Vector3 size, float softness = 1)
    {
        hull = Armour("Hull", model, default, shape);
        hull.Add(new Sway { MostDegrees = 3.5f * softness, DegreesPerAcceleration = 0.12f * softness });
        var body = Part("Body", model, default);
        body.Add(new BoxCollider
        {
            Centre = new Vector3(0, size.Y / 2, 0),
            Size = size,
            Corners = size.X / 4,
            Ramps = ClimbedSteps,
        });
        body.Add(new BlobShadow { Size = new Vector2(size.X, size.Z) * 1.15f });
        look.shadow.Add(body.Require<BlobShadow>());
        body.Add(new Foam { Size = new Vector2(size.X, size.Z) });
        return this;
    }

    /// <summary>
    /// What turns to aim, about its own upright axis, and its box, which stands still. Without one the vehicle itself must turn.
    /// </summary>
    public VehicleParts Turret(Vector3 at, Shape shape, Vector3 size)
    {
        look.m_Turrent = Armour("Turret", model, at, shape);
        Part("TurretBox", model, at).Add(new BoxCollider { Centre = new Vector3(0, size.Y / 2, 0), Size = size });
        return this;
    }

    /// <summary>
    /// The barrel, built along z from where it is hinged. A shot throws it back, and leaves at its end. The gun raises and
    /// lowers it by itself.
    /// </summary>
    /// <param name="at">The hinge, in the turret's space.</param>
    /// <param name="elevation">Degrees at which it rests. Above 25 it is a howitzer, whose shots fly high.</param>
    /// <param name="length">From the hinge to the muzzle.</param>
    /// <param name="flash">How large the fire at the muzzle is.</param>
    public VehicleParts Gun(Vector3 at, Action<MeshBuilder> shape, float elevation, float length, float flash = 1)
    {
        look.gunSize = flash;
        var cradle = Part("Cradle", look.m_Turrent ?? model, at);
        cradle.LocalRotation = Rotations.FromEuler(-elevation, 0, 0);
        look.m_Cradle = cradle;
        look.recoilItem = Armour("Gun", cradle, default, (b, _) => shape(b));
        AddMuzzle(Part("Muzzle", cradle, new(0, 0, length)));
        return this;
    }

    /// <summary>The gun has two barrels, so far to the right and left of the middle, which shoot in turn.</summary>
    public VehicleParts Alternating(float reach, float timesPerSecond)
    {
        look.m_FireTransform!.Add(new Alternating { Reach = reach, TimesPerSecond = timesPerSecond });
        return this;
    }

    /// <summary>A place for a missile, in the turret's space. With several, missiles sit on them until they fly.</summary>
    /// <param name="missile">Shown there outside of matches, where nothing is loaded.</param>
    public VehicleParts Mount(Vector3 at, float elevation, Template missile)
    {
        var mount = Part("Mount", look.m_Turrent ?? model, at);
        mount.LocalRotation = Rotations.FromEuler(-elevation, 0, 0);
        mount.Add(new MeshRenderer { Mesh = missile.Original.Require<MeshRenderer>().Mesh });
        AddMuzzle(mount);
        return this;
    }

    /// <summary>Something on the hull that never stands still, as a radar's dish.</summary>
    public VehicleParts Turning(Vector3 at, Shape shape, float degreesPerSecond)
    {
        Armour("Dish", hull ?? model, at, shape).Add(new Turning { DegreesPerSecond = degreesPerSecond });
        return this;
    }

    /// <summary>How its engine sounds, standing and driving, and its gun; null for what the weapon says.</summary>
    public VehicleParts Sounds(AudioClip idling, AudioClip driving, AudioClip? gun = null)
    {
        look.engineIdling = idling;
        look.engineDriving = driving;
        look.gunClip = gun;
        return this;
    }

    /// <summary>Where smoke comes out when it is badly damaged.</summary>
    public VehicleParts Smoke(Vector3 at)
    {
        look.smokerPos = Part("Smoke", model, at);
        return this;
    }

    private void AddMuzzle(SceneObject muzzle)
    {
        look.m_FireTransform ??= muzzle;
        look.m_FiresTransform.Add(muzzle);
    }

    private static SceneObject Part(string name, SceneObject parent, Vector3 at) => new(name, parent) { LocalPosition = at };

    /// <summary>A part that shows paint and wear.</summary>
    private SceneObject Armour(string part, SceneObject parent, Vector3 at, Shape shape)
    {
        var made = Part(part, parent, at);
        var look = new ArmourPart($"{name} {part}", shape);
        var armour = made.Add(new MeshRenderer { Mesh = look.Whole, Material = Camouflage.Armour, Paint = Olive });
        scars.Renderers.Add(armour);
        scars.Parts.Add(look);
        surface.skinComoVehicle.Add(new SkinComoVehicle(armour, Color.White, PatternSize));
        return made;
    }
}
