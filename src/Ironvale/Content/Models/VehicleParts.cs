using Ironvale.Combat.Rendering;
using Ironvale.Content.Looks;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Physics;
using Ironvale.Profile.Catalogue;

namespace Ironvale.Content.Models;

/// <summary>
/// Puts the look of a land vehicle together. Each vehicle is a class of its own that keeps its template:
/// <code>
/// public static readonly Template Model = VehicleParts.Template("Badger", parts => parts
///     .Body(Hull(), new(2.9f, 1.3f, 4.1f)).Turret(new(0, 1.3f, 0), Tower(), new(1.5f, 0.6f, 1.8f)).Muzzle(new(0, 0.8f, 3), 9));
/// </code>
/// That is all it takes: the catalogue names it, and the gallery's picture "vehicles" shows it. The vehicle stands on y = 0,
/// looks along z and is about 4 metres long. Places are metres in the vehicle's space, or in the turret's where that is said.
/// </summary>
public sealed class VehicleParts
{
    private static readonly Color Olive = Color.FromRgb(0x84905C);

    private const float PatternSize = 1.7f;

    /// <summary>Metres, a little more than the navigation mesh expects of its walkers.</summary>
    private const float ClimbedSteps = 0.45f;

    private readonly LandVehicleRender look;
    private readonly ApplyDecal surface;
    private readonly SceneObject model;
    private SceneObject? hull;

    private VehicleParts(LandVehicleRender look)
    {
        (this.look, model) = (look, look.Object);
        surface = model.Add<ApplyDecal>(static surface => surface.m_PrefabDecal = Stickers.Template);
    }

    public static Template Template(string name, Action<VehicleParts> build) => new(name, model =>
    {
        var look = model.Add<LandVehicleRender>();
        look.m_id = name;
        build(new VehicleParts(look));
    });

    /// <summary>The chassis, and the box that others bump into. It stands on the ground, climbs steps and slides past posts.</summary>
    public VehicleParts Body(Mesh mesh, Vector3 size)
    {
        hull = Part("Hull", model, default, mesh);
        hull.Add<HullSway>();
        var body = Part("Body", model, default);
        body.Add<BoxCollider>(box =>
        {
            (box.Centre, box.Size) = (new Vector3(0, size.Y / 2, 0), size);
            (box.Corners, box.Ramps) = (size.X / 4, ClimbedSteps);
        });
        body.Add<BlobShadow>(shadow => shadow.Size = new Vector2(size.X, size.Z) * 1.15f);
        look.shadow.Add(body.Require<BlobShadow>());
        return this;
    }

    /// <summary>What turns to aim, about its own upright axis, and its box, which stands still. A shot throws it back.</summary>
    public VehicleParts Turret(Vector3 at, Mesh mesh, Vector3 size)
    {
        look.recoilItem = look.m_Turrent = Part("Turret", model, at, mesh);
        Part("TurretBox", model, at).Add<BoxCollider>(box => (box.Centre, box.Size) = (new Vector3(0, size.Y / 2, 0), size));
        return this;
    }

    /// <summary>
    /// Where shots leave, in the turret's space. They fly as far as their elevation lets them, so model the barrel with it too.
    /// With several muzzles, missiles sit on them until they fly.
    /// </summary>
    public VehicleParts Muzzle(Vector3 at, float elevation)
    {
        var muzzle = Part("Muzzle", look.m_Turrent ?? model, at);
        muzzle.LocalRotation = Rotations.FromEuler(-elevation, 0, 0);
        look.m_FireTransform ??= muzzle;
        look.m_FiresTransform.Add(muzzle);
        return this;
    }

    /// <summary>Where the right track or wheel touches the ground last; the left one is its mirror image.</summary>
    public VehicleParts Dust(Vector3 at)
    {
        look.rightDustTrail = Part("RightDust", model, at);
        look.leftDustTrail = Part("LeftDust", model, at with { X = -at.X });
        // Thrown up and backwards.
        look.rightDustTrail.LocalRotation = look.leftDustTrail.LocalRotation = Rotations.FromEuler(-30, 180, 0);
        return this;
    }

    /// <summary>Where smoke comes out when it is badly damaged.</summary>
    public VehicleParts Smoke(Vector3 at)
    {
        look.smokerPos = Part("Smoke", model, at);
        return this;
    }

    /// <summary>The right front wheel, which steers; the left one is its mirror image.</summary>
    public VehicleParts FrontWheel(Vector3 at, Mesh mesh)
    {
        look.frontRightTire = Part("FrontRightWheel", model, at, mesh);
        look.frontLeftTire = Part("FrontLeftWheel", model, at with { X = -at.X }, mesh);
        return this;
    }

    /// <summary>The flag over a leader, on a pole that begins here.</summary>
    public VehicleParts Flag(Vector3 at)
    {
        look.leaderFlag = Part("LeaderFlag", model, at);
        look.leaderFlag.Add<MeshRenderer>(static renderer => renderer.Mesh = LeaderFlag.Mesh);
        look.leaderFlag.Active = false;
        return this;
    }

    /// <summary>A place for stickers on the hull, as large as they are.</summary>
    /// <param name="at">On the armour.</param>
    /// <param name="facing">Away from it.</param>
    /// <param name="size">In metres.</param>
    /// <param name="kinds">The stickers that may be there.</param>
    public VehicleParts HullSticker(Vector3 at, Vector3 facing, float size, DecalType kinds) => Sticker(hull ?? model, at, facing, size, kinds);

    /// <summary>The same on the turret and in its space.</summary>
    public VehicleParts TurretSticker(Vector3 at, Vector3 facing, float size, DecalType kinds) => Sticker(look.m_Turrent ?? model, at, facing, size, kinds);

    private VehicleParts Sticker(SceneObject parent, Vector3 at, Vector3 facing, float size, DecalType kinds)
    {
        var place = Part("Sticker", parent, at);
        // On a roof, the picture's top points to the front.
        place.LocalRotation = Rotations.Look(-facing, MathF.Abs(facing.Y) > 0.9f ? Vector3.UnitZ : Vector3.UnitY);
        place.LocalScale = new Vector3(size);
        surface.m_DecalPosition.Add(new DecalPosition(place, kinds));
        return this;
    }

    private SceneObject Part(string name, SceneObject parent, Vector3 at, Mesh? mesh = null)
    {
        var part = new SceneObject(name, parent) { LocalPosition = at };
        if (mesh is null)
            return part;
        var armour = part.Add<MeshRenderer>(renderer => (renderer.Mesh, renderer.Material, renderer.Paint) = (mesh, Camouflage.Armour, Olive));
        surface.skinComoVehicle.Add(new SkinComoVehicle(armour, Color.White, PatternSize));
        return part;
    }
}
