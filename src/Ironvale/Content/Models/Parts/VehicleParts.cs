using Ironvale.Combat.Rendering;
using Ironvale.Content.Looks;
using Ironvale.Engine.Audio;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Physics;
using static Ironvale.Engine.Objects.Template;

namespace Ironvale.Content.Models;

/// <summary>
/// Builds the look of a land vehicle. Each vehicle is a class of its own with its template:
/// <code>
/// public static readonly Template Model = VehicleParts.Template("Badger", parts => parts
///     .Body(Hull, new(2.9f, 1.3f, 4.1f)).Tracks(1.18f, new Track(4.1f, 1, 0.56f, 5))
///     .Turret(new(0, 1.3f, 0), Tower, new(1.5f, 0.6f, 1.8f)).Gun(new(0, 0.4f, 0.8f), Barrel, 9, 2.4f));
/// </code>
/// To offer the vehicle to players, name the template in "Content/Catalogue/vehicles.json". The Gallery, a tool for developers,
/// shows it in the pictures "vehicles" and "outlines". The vehicle stands on y = 0, faces along z and is about 4 metres long.
/// Places are metres in the vehicle's space, or in the turret's space where a method says so. Only moving things are parts of
/// their own; everything else belongs to the meshes of the hull and the turret.
/// </summary>
public sealed partial class VehicleParts
{
    private static readonly Color Olive = Color.FromRgb(0x84905C);

    private const float PatternSize = 1.7f;

    /// <summary>
    /// The height in metres of steps that a vehicle climbs: a little more than the steps that the navigation mesh allows.
    /// </summary>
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

    /// <param name="b">The builder that takes the shapes.</param>
    /// <param name="isWhole">False for the look of a badly hit vehicle, whose parts hang or are lost.</param>
    public delegate void Shape(MeshBuilder b, bool isWhole);

    public static Template Template(string name, Action<VehicleParts> build) => new(name, model =>
    {
        var look = model.Add<LandVehicleRender>();
        look.m_id = name;
        build(new VehicleParts(name, look));
    });

    /// <summary>Adds the hull, and the box with which others collide. The box climbs steps and slides past posts.</summary>
    /// <param name="softness">How much the hull nods and leans. Heavy vehicles have less.</param>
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
    /// Adds the part that turns about its upright axis to aim, and its collision box, which doesn't turn. A vehicle without a
    /// turret turns as a whole to aim.
    /// </summary>
    public VehicleParts Turret(Vector3 at, Shape shape, Vector3 size)
    {
        look.m_Turrent = Armour("Turret", model, at, shape);
        Part("TurretBox", model, at).Add(new BoxCollider { Centre = new Vector3(0, size.Y / 2, 0), Size = size });
        return this;
    }

    /// <summary>
    /// Adds the barrel, built along z from its hinge. Shots leave at its end, and their recoil can push it back. While the gun
    /// aims, the barrel rises and sinks.
    /// </summary>
    /// <param name="at">The hinge, in the turret's space.</param>
    /// <param name="elevation">
    /// The barrel's angle at rest, in degrees. Above 25, the gun is a howitzer, whose shots fly high.
    /// </param>
    /// <param name="length">The distance from the hinge to the muzzle.</param>
    /// <param name="flash">The size of the muzzle flash.</param>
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

    /// <summary>
    /// Lets the gun fire from two barrels in turn, which are <paramref name="reach"/> metres to the left and to the right of its
    /// middle. The gun's shape must show both.
    /// </summary>
    public VehicleParts Alternating(float reach, float timesPerSecond)
    {
        look.m_FireTransform!.Add(new Alternating { Reach = reach, TimesPerSecond = timesPerSecond });
        return this;
    }

    /// <summary>
    /// Adds a mount for a missile, in the turret's space. On vehicles with several mounts, missiles are visible there until they
    /// fly.
    /// </summary>
    /// <param name="missile">The missile that the mount shows outside of matches, where no missiles are loaded.</param>
    public VehicleParts Mount(Vector3 at, float elevation, Template missile)
    {
        var mount = Part("Mount", look.m_Turrent ?? model, at);
        mount.LocalRotation = Rotations.FromEuler(-elevation, 0, 0);
        mount.Add(new MeshRenderer { Mesh = missile.Original.Require<MeshRenderer>().Mesh });
        AddMuzzle(mount);
        return this;
    }

    /// <summary>Adds a part of the hull that keeps turning, such as a radar dish.</summary>
    public VehicleParts Turning(Vector3 at, Shape shape, float degreesPerSecond)
    {
        Armour("Dish", hull ?? model, at, shape).Add(new Turning { DegreesPerSecond = degreesPerSecond });
        return this;
    }

    /// <summary>
    /// Sets the sounds of the engine, standing and driving, and of the gun. Without a clip, the gun has its weapon's sound.
    /// </summary>
    public VehicleParts Sounds(AudioClip idling, AudioClip driving, AudioClip? gun = null)
    {
        look.engineIdling = idling;
        look.engineDriving = driving;
        look.gunClip = gun;
        return this;
    }

    /// <summary>Sets the place from which smoke rises when the vehicle is badly damaged.</summary>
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

    /// <summary>Adds a part that shows paint and damage.</summary>
    private SceneObject Armour(string part, SceneObject parent, Vector3 at, Shape shape)
    {
        var made = Part(part, parent, at);
        var look = Share(() => new ArmourPart($"{name} {part}", shape));
        var armour = made.Add(new MeshRenderer { Mesh = look.Whole, Material = Camouflage.Armour, Paint = Olive });
        scars.Renderers.Add(armour);
        scars.Parts.Add(look);
        surface.skinComoVehicle.Add(new SkinComoVehicle(armour, Color.White, PatternSize));
        return made;
    }
}
