using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Physics;
using Ironvale.Net;
using Ironvale.Tests.Match;

namespace Ironvale.Tests.Net;

/// <summary>
/// Methods that control the only truck of the test's world. They run on the devices of a match, which are simulated in one test.
/// </summary>
internal static class Convoy
{
    private static readonly Template Template = new("truck", Build);

    public static SmallMatch Match { get; } = new(static () => RegisterPoolNetwork.RegisterPrefab(Template));

    public static SceneObject Truck => Sync.Object;

    public static KvoNetworkTransform Sync => Scenes.FindAll<KvoNetworkTransform>()[0];

    public static SceneObject Turret => Truck.Find("Turret")!;

    /// <summary>Spawns a truck. The owner is the index of a client in the order of joining; null for the server itself.</summary>
    public static void Spawn(int? owner = null) => SmallMatch.Spawn(Template, owner: owner);

    /// <summary>On a client: logs when the server says that the truck's poses are numbered anew.</summary>
    public static void ListenForNewNumbering() => NetClient.Connection!.Handle(
        KVOMsgType.MsgResetPackageSecTransform, new NetTerms(NetSender.Member, 5), static _ => Log.Warning("anew"));

    /// <summary>Gives the truck to the client with this index in the order of joining, or back to the server.</summary>
    public static void GiveTo(int? client) =>
        NetServer.SetOwner(Truck, client is { } number ? NetServer.Connections[number] : null);

    /// <summary>
    /// Turns the turret as far as in one frame at that many degrees per second, if this device has authority over the truck.
    /// </summary>
    public static void Aim(float degrees)
    {
        if (!Truck.Require<NetObject>().HasAuthority)
            return;
        Turret.LocalRotation *= Rotations.FromEuler(0, degrees / 60, 0);
        HasAimed = true;
    }

    public static bool HasAimed { get; private set; }

    public static int Angle() => (int)MathF.Round(Rotations.ToEuler(Turret.LocalRotation).Y);

    /// <summary>Returns a point ahead of the turret, which moves with every movement of truck and turret.</summary>
    public static Vector3 Pose() => Turret.Position + Turret.Forward;

    public static void Remove() => Util.RemoveNetworkInstance(Truck);

    /// <summary>Returns the place of the truck, to the centimetre.</summary>
    public static (float X, float Z) Place() => (MathF.Round(Truck.Position.X, 2), MathF.Round(Truck.Position.Z, 2));

    /// <summary>
    /// Returns notes of when the truck started on the network and when it was reset, also after it has left the network.
    /// </summary>
    public static string Notes() => string.Join(", ", Scenes.FindAll<Witness>(includeInactive: true)[0].Notes);

    /// <summary>Drives from now on at that many metres per second, turning by that many degrees per second.</summary>
    public static void Drive(float speed, float turn = 0)
    {
        Truck.Require<Driver>().Speed = speed;
        Truck.Require<Driver>().Turn = turn;
    }

    private static void Build(SceneObject truck)
    {
        truck.Add<NetObject>();
        truck.Add(new Body { UsesGravity = false });
        truck.Add<BoxCollider>();
        truck.Add(new KvoNetworkTransform
        {
            transformSyncMode = TransformSyncMode.SyncRigidbody3D,
            interpolateRotation = 10,
        });
        truck.Add<KvoNetworkTransformChild>().target = new SceneObject("Turret", truck) { LocalPosition = Vector3.UnitY };
        truck.Add<Driver>();
        truck.Add<Witness>();
    }

    private sealed class Driver : Component
    {
        public float Speed { get; set; }

        public float Turn { get; set; }

        protected override void OnEnabled() => Speed = Turn = 0;

        protected override void OnPhysicsStep()
        {
            if (!Object.Require<NetObject>().HasAuthority || (Speed == 0 && Turn == 0))
                return;
            var body = Object.Require<Body>();
            body.MoveTo(Position + Object.Forward * (Speed * Clock.PhysicsStep));
            body.TurnTo(Rotation * Rotations.FromEuler(0, Turn * Clock.PhysicsStep, 0));
        }
    }
}
