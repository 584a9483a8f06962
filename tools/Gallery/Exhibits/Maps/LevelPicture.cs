using Ironvale.Combat.Rendering;
using Ironvale.Content.Effects;
using Ironvale.Content.Maps;
using Ironvale.Content.Maps.Building;
using Ironvale.Content.Soldiers;
using Ironvale.Content.Weapons;
using Ironvale.Engine.Animation;
using Ironvale.Engine.Physics;
using Ironvale.Engine.Pooling;
using Ironvale.Foundation;
using Ironvale.Match;
using Ironvale.Net;

namespace Ironvale.Gallery.Exhibits;

/// <summary>
/// A moment of a level's fight, staged on the level's ground with models, for the menu. Derive one class for each level, and save
/// its picture with 640 by 360 pixels in the folder "Content/Maps".
/// </summary>
/// <param name="map">The land of the level.</param>
/// <param name="dust">The dust and the tracks of vehicles there.</param>
/// <param name="x">The x of the picture's middle on the map.</param>
/// <param name="z">The z of the picture's middle on the map.</param>
/// <param name="halfHeight">Half the height of the picture, in metres.</param>
public abstract class LevelPicture(BattleMap map, Template dust, float x, float z, float halfHeight) : Exhibit
{
    protected static readonly Color Own = PlayerPalette.Blue;
    protected static readonly Color Enemy = Color.FromRgb(0xC23A28);
    protected static readonly Color Boss = Color.FromRgb(0x6B4AA8);

    /// <summary>The direction in which the camera looks, in degrees clockwise from the map's z axis.</summary>
    protected const float Turn = 34;

    private static readonly Quaternion Direction = Rotations.FromEuler(42, Turn, 0);

    private Stage stage = null!;

    public override string About => $"the picture of {GetType().Name["Picture".Length..]} in the menu";

    public sealed override float SecondsBeforePicture => 9;

    public sealed override void Show()
    {
        GameLayers.Define();
        new SceneObject(Util.k_Pool).Add<Pool>();
        foreach (var _ in map.BuildScenery())
        {
        }
        var camera = new SceneObject("Camera").Add<Camera>();
        camera.HalfHeight = halfHeight;
        camera.Far = 300;
        camera.ShowsGroundMarks = true;
        map.Light(camera);
        camera.Object.SetPose(
            new Vector3(x, 0, z) + Vector3.Transform(new Vector3(0, 0, -100), Direction), Direction);
        stage = new SceneObject("Stage").Add(new Stage { Begin = Act, End = SecondsBeforePicture });
    }

    /// <summary>Places everything that the picture shows besides the map.</summary>
    protected abstract void Act();

    /// <summary>Returns a place on the ground, given by its distance from the middle of the picture.</summary>
    /// <param name="right">Metres to the right.</param>
    /// <param name="up">Metres on the ground towards the picture's upper edge.</param>
    protected Vector3 On(float right, float up)
    {
        var at = new Vector3(x, 0, z) + Vector3.Transform(new Vector3(right, 0, up), Rotations.FromEuler(0, Turn, 0));
        return OnGround(at);
    }

    private static Vector3 OnGround(Vector3 at)
    {
        Probe.Ray(at with { Y = 40 }, -Vector3.UnitY, 80, GameLayers.Scenery, out var ground, triggers: false);
        return ground.Point == default ? at with { Y = 0 } : ground.Point;
    }

    /// <summary>Places a model on the ground, or at a height above it.</summary>
    protected SceneObject Put(Template what, float right, float up, float heading, Color? paint = null, float height = 0)
    {
        var placed = what.Place(On(right, up) + height * Vector3.UnitY, Rotations.FromEuler(0, heading + Turn, 0));
        if (paint is { } colour)
        {
            foreach (var part in placed.GetAllInTree<MeshRenderer>())
                part.Paint = colour;
        }
        return placed;
    }

    /// <summary>Places a thing of a map, with its lit windows.</summary>
    protected void Put(Prop what, float right, float up, float heading, float scale = 1)
    {
        Put(what.Looks[0], right, up, heading, scale);
        if (what.Glow is { } glow)
            Put(glow, right, up, heading, scale).Require<MeshRenderer>().Material = Lit.Material;
    }

    protected SceneObject Put(Mesh mesh, float right, float up, float heading, float scale = 1, float height = 0)
    {
        var placed = new SceneObject("Thing") { LocalScale = new Vector3(scale) };
        placed.SetPose(On(right, up) + height * Vector3.UnitY, Rotations.FromEuler(0, heading + Turn, 0));
        placed.Add(new MeshRenderer { Mesh = mesh });
        return placed;
    }

    /// <summary>
    /// Places a vehicle that reaches its place at the moment of the picture. If it moves, it leaves tracks behind it.
    /// </summary>
    /// <param name="model">The vehicle's model.</param>
    /// <param name="right">Where the vehicle is in the picture, as for <see cref="On"/>.</param>
    /// <param name="up">Where the vehicle is in the picture.</param>
    /// <param name="heading">Its direction in degrees, clockwise from upwards.</param>
    /// <param name="paint">Its colour.</param>
    /// <param name="aim">The direction of its gun in degrees, from the vehicle's own.</param>
    /// <param name="speed">Its speed in metres per second.</param>
    protected SceneObject Drive(Template model, float right, float up, float heading, Color paint, float aim = 0, float speed = 5)
    {
        var vehicle = Put(model, right, up, heading, paint);
        var look = vehicle.Require<LandVehicleRender>();
        look.m_Turrent?.LocalRotation = Rotations.FromEuler(0, aim, 0);
        var end = vehicle.Position;
        stage.EachFrame.Add(left => vehicle.Position = OnGround(end - vehicle.Forward * (speed * left)));
        foreach (var side in new[] { look.leftDustTrail, look.rightDustTrail })
        {
            if (side is null || speed <= 0)
                continue;
            var raised = dust.Place(side.Position, side.Rotation, vehicle);
            raised.Require<VehicleDust>().Enabled = false;
            raised.Require<VehicleDust>().Track.Time = 30;
            raised.Require<ParticleSystem>().Play();
        }
        return vehicle;
    }

    /// <summary>Shows the flash of a vehicle's gun just before the picture.</summary>
    protected void Fire(SceneObject vehicle, float before = 0.05f) => stage.At(before, () =>
    {
        var muzzle = vehicle.Require<TurretBaseRender>() is { m_FireTransform: { } one } ? one
            : vehicle.Require<TurretBaseRender>().m_FiresTransform[0];
        EffectParts.Play(MuzzleFlashes.CannonFlash, muzzle.Position, muzzle.Rotation);
    });

    /// <summary>Plays an effect, such as an explosion, that began some seconds before the picture.</summary>
    protected void Play(Template effect, Vector3 at, float before) =>
        stage.At(before, () => EffectParts.Play(effect, at, Rotations.Look(Vector3.UnitY)));

    /// <summary>Shows the explosion of a vehicle or a rocket launcher, which began some seconds before the picture.</summary>
    protected void Destroy(SceneObject unit, float before = 0.25f) =>
        Play(Blasts.VehicleDeath, unit.Position + Vector3.UnitY, before);

    /// <summary>Shows a rocket that has flown a part of its way.</summary>
    protected void Launch(Vector3 from, Vector3 to, float done = 0.7f, float arc = 0)
    {
        const float seconds = 0.3f;
        stage.At(seconds, () =>
        {
            var rocket = new SceneObject("Rocket") { Position = from };
            rocket.Add(new Trail { Time = 0.6f, Width = 0.3f, EndWidth = 2.2f, Colour = new Color(0.42f, 0.42f, 0.48f, 0.7f) });
            new SceneObject("Flame", rocket)
                .Add(new Trail { Time = 0.06f, Width = 0.6f, EndWidth = 0.2f, Colour = new Color(1, 0.55f, 0.15f) });
            stage.EachFrame.Add(left =>
            {
                var share = done * (1 - MathF.Max(left, 0) / seconds);
                rocket.Position = Vector3.Lerp(from, to, share) + new Vector3(0, arc * 4 * share * (1 - share), 0);
            });
        });
    }

    /// <summary>Sets a thing on fire.</summary>
    protected static void Burn(SceneObject thing, float height = 1.2f)
    {
        foreach (var cloud in DamageSmoke.Smoke.Place(thing.Position + height * Vector3.UnitY, default, thing)
            .GetAllInTree<ParticleSystem>())
            cloud.Play();
    }

    /// <summary>Places a soldier who fires.</summary>
    protected SceneObject Soldier(int look, float right, float up, float heading, HandWeapon? weapon = null)
    {
        var soldier = Put(SoldierModels.All[look], right, up, heading);
        Armed.Give(soldier, weapon ?? HandWeapons.AssaultRifle);
        soldier.Require<Animator>().Set("Shoot_b", 1);
        return soldier;
    }

    private sealed class Stage : Component
    {
        private readonly List<(float Before, Action Do)> cues = [];

        public Action Begin { get; set; } = null!;

        public float End { get; set; }

        /// <summary>Called in each frame with the seconds that are left until the picture.</summary>
        public List<Action<float>> EachFrame { get; } = [];

        public void At(float before, Action action) => cues.Add((before, action));

        protected override void OnFirstFrame() => Begin();

        protected override void OnFrame()
        {
            var left = End - (float)Clock.GameTime;
            foreach (var cue in cues.FindAll(cue => cue.Before >= left))
            {
                cues.Remove(cue);
                cue.Do();
            }
            foreach (var move in EachFrame)
                move(left);
        }
    }
}
