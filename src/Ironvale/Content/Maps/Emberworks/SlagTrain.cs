using Ironvale.Combat.Ai;
using Ironvale.Combat.Control;
using Ironvale.Combat.Damage;
using Ironvale.Combat.Items;
using Ironvale.Combat.Scenery;
using Ironvale.Combat.Weapons;
using Ironvale.Content.Maps.Building;
using Ironvale.Content.Sounds;
using Ironvale.Engine.Audio;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Physics;
using Ironvale.Match;
using Ironvale.Net;

namespace Ironvale.Content.Maps.Emberworks;

/// <summary>
/// The slag train, which crosses the map again and again. It whistles before it comes, and doesn't stop for vehicles. The server
/// announces each departure; from then on the server and each client calculate the train's place themselves.
/// </summary>
public sealed class SlagTrain : KvoNetworkBehaviour, ITouchBegan, IPeril, ITraffic
{
    private const float Interval = 38;
    private const float Warning = 4.5f;
    private const float Speed = 15;
    private const float Damage = 70;
    private const float CrateForce = 900;
    private const float Spacing = 5.6f;
    private const float Hidden = -12;

    // The distance in metres between two points of the rails.
    private const float PointSpacing = 2;

    private const float LongAgo = -1000;

    // Bots leave the rails and wait when the train arrives within this number of seconds.
    private const float Notice = 3.5f;

    // The distance in metres from the middle of the rails to the middle of a vehicle that is safe beside them.
    private const float SafeDistance = 4;

    public static readonly Template Template = new("SlagTrain", static train =>
    {
        train.Layer = GameLayers.Environment;
        train.Add<NetObject>();
        train.Add(new Body { IsKinematic = true });
        train.Add(new SlagTrain
        {
            m_audio = new SceneObject("Sound", train).Add(new AudioSource
            {
                Clip = TrainSounds.Rolling,
                Group = GameMixer.InGameSounds,
                NearDistance = 40,
                FarDistance = 220,
            }),
            m_cars =
            [
                AddCar(train, TrainMeshes.Locomotive, TrainMeshes.Cabin, 6.4f),
                AddCar(train, TrainMeshes.Ladle, TrainMeshes.Slag, 4.6f),
                AddCar(train, TrainMeshes.Ladle, TrainMeshes.Slag, 4.6f),
                AddCar(train, TrainMeshes.Ladle, TrainMeshes.Slag, 4.6f),
            ],
        });
    });

    // The time of departure, in seconds of this object's age. The server and all clients agree on that age, also a client that
    // joins while the train is on its way.
    private readonly Synced<float> departure;
    private AnimatedMaterial[] lamps = [];

    public SlagTrain() =>
        departure = NewState().Field(1, changed: (Action<float>)Depart, initial: LongAgo);

    /// <summary>The cars of the train, beginning with the locomotive.</summary>
    public SceneObject[] m_cars { get; set; } = [];

    public AudioSource? m_audio { get; set; }

    public string nameKey => "Peril.NightTrain";

    public string killKey => "Geral.PlayerKilledByTrain";

    private static float Length => (EmberLand.Railway.Points.Count - 1) * PointSpacing;

    private bool IsGone => SecondsOnMap * Speed > Length + m_cars.Length * Spacing;

    /// <summary>Seconds since the locomotive came onto the map. Negative while the train only whistles.</summary>
    private float SecondsOnMap => Net.Age - departure - Warning;

    /// <summary>Damages a vehicle or soldier in front of the train and pushes it aside. Crates burst.</summary>
    public void OnTouchBegan(Touch touch)
    {
        var root = touch.Other.Entity;
        if (!NetServer.IsActive)
            return;
        if (root.Get<PeakupCrate>() is { } crate)
            crate.AddExplosionForce(CrateForce, touch.Own.Object.Position, Spacing);
        if (root.Get<HealthCustom>() is not { } victim || victim.IsDeath())
            return;
        victim.TakeDamage(Damage, Object, Weapon.none);
        var car = touch.Own.Object;
        var side = Vector3.Dot(root.Position - car.Position, car.Right) < 0 ? -1 : 1;
        if (root.Get<Body>() is { IsKinematic: false } body)
            body.Push((car.Right * side * 7 + Vector3.UnitY * 3) * body.Mass);
    }

    public bool ComesOver(Vector3 place, out Vector3 aside)
    {
        aside = default;
        var points = EmberLand.Railway.Points;
        // The part of the rails on which the train is now or will be soon.
        var first = Math.Max(0, (int)((SecondsOnMap * Speed - m_cars.Length * Spacing) / PointSpacing));
        var last = Math.Min(points.Count - 1, (int)((SecondsOnMap + Notice) * Speed / PointSpacing));
        var nearest = -1;
        var distance = SafeDistance * SafeDistance;
        for (var i = first; i <= last; i++)
        {
            var away = Vector3.DistanceSquared(points[i], place with { Y = points[i].Y });
            if (away >= distance)
                continue;
            distance = away;
            nearest = i;
        }
        if (nearest < 0)
            return false;
        var (at, heading) = EmberLand.Railway.Along((float)nearest / (points.Count - 1));
        var right = Vector3.Transform(Vector3.UnitX, Rotations.FromEuler(0, heading, 0));
        aside = Vector3.Dot(place - at, right) < 0 ? -right : right;
        return true;
    }

    protected override void OnEnabled()
    {
        Hide();
        ITraffic.s_All.Add(this);
    }

    protected override void OnDisabled() => ITraffic.s_All.Remove(this);

    protected override void OnFirstFrame() => lamps = [.. Engine.Objects.Scenes.FindAll<AnimatedMaterial>()];

    protected override void OnServerStart()
    {
        base.OnServerStart();
        departure.Value = LongAgo;
        StartRoutine(Run());
    }

    protected override void OnFrame()
    {
        foreach (var lamp in lamps)
            lamp.frameFloat = CrossingLamps.Picture(warns: !IsGone);
        // The sound comes from the locomotive and, before the train is there, from the place where it will appear.
        m_audio?.Position = EmberLand.Railway.Along(Math.Clamp(ShareAt(0), 0, 1)).At;
        if (SecondsOnMap < 0 || IsGone)
        {
            Hide();
            return;
        }
        // This object moves with the locomotive, so that players who are hit see from which side the train came.
        Position = EmberLand.Railway.Along(ShareAt(0)).At;
        for (var i = 0; i < m_cars.Length; i++)
        {
            var share = ShareAt(i);
            var (at, heading) = EmberLand.Railway.Along(share);
            var isOnMap = share is > 0 and < 1;
            m_cars[i].SetPose(isOnMap ? at : at with { Y = Hidden }, Rotations.FromEuler(0, heading, 0));
        }
    }

    private static SceneObject AddCar(SceneObject train, Mesh mesh, Mesh glow, float length)
    {
        var car = new SceneObject("Car", train) { Layer = train.Layer };
        car.Add(new MeshRenderer { Mesh = mesh });
        new SceneObject("Glow", car).Add(new MeshRenderer { Mesh = glow, Material = Lit.Material, CastsShadow = false });
        // The collider reaches far below the rails, so that a vehicle inside it is pushed aside and not into the ground.
        car.Add(new BoxCollider { Centre = new Vector3(0, -0.1f, 0), Size = new Vector3(2.2f, 5.8f, length) });
        car.Add(new BoxCollider { Centre = new Vector3(0, 1, length / 2), Size = new Vector3(2.6f, 1.6f, 1), IsTrigger = true });
        Lit.AddLamp(car, new(0, 2.6f, 0), 9, 1.1f);
        return car;
    }

    private float ShareAt(int car) => (SecondsOnMap * Speed - car * Spacing) / Length;

    private IEnumerator<Wait?> Run()
    {
        while (true)
        {
            yield return Wait.Seconds(Interval);
            if (GameManager.Instance is { state: GameState.Playing })
                departure.Change(Net.Age);
        }
    }

    private void Depart(float age)
    {
        departure.Value = age;
        if (SecondsOnMap >= 0)
            return;
        m_audio?.PlayOnce(TrainSounds.Whistle);
        m_audio?.Play(Warning);
    }

    private void Hide()
    {
        foreach (var car in m_cars)
            car.Position = new Vector3(0, Hidden, 0);
    }
}
