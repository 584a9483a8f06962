using Ironvale.Combat.Damage;
using Ironvale.Combat.Items;
using Ironvale.Combat.Mines;
using Ironvale.Combat.Vehicles;
using Ironvale.Combat.Weapons;
using Ironvale.Content.Weapons;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Navigation;
using Ironvale.Engine.Physics;
using Ironvale.Match;
using Ironvale.Net;
using Ironvale.Tests.Combat;

namespace Ironvale.Tests.Match;

/// <summary>What a cheating client does with its own tank, and what the tests prepare and check on the server.</summary>
internal static class Cheat
{
    private const int CallToServer = 5;

    private static readonly HashSet<uint> seenShells = [];

    // The number of the next pose. The server ignores poses with older numbers than those that the honest part has sent.
    private static byte poses = 100;

    public static int Checks { get; private set; }

    private static TankManager Own => GameManager.s_Tanks.First(static tank => tank.m_PlayerIdentity!.IsLocalPlayer);

    public static void ClaimToBeStrong()
    {
        var health = Own.m_Health!;
        health.armor = 60_000;
        health.addOnArmor = 60_000;
        health.SendAddOnToServer();
        health.CallCmdSetShieldLevel(NetworkUtil.Compress(60_000));
        var gun = Own.m_Instance.Require<Shooting>();
        gun.addOnExplosion = 60_000;
        gun.addMaxLaunchForce = 60_000;
        gun.addFiresPerSecond = 60_000;
        gun.SendAddOnToServer();
    }

    public static void Fire(int shells, float metresAway)
    {
        for (var i = 0; i < shells; i++)
        {
            var call = Call(0x898F6A12);
            call.WritePacked((uint)NetworkUtil.Compress(60_000));
            call.Write(Vector3.UnitZ * 1000);
            call.Write(Own.m_Instance.Position + Vector3.UnitX * metresAway);
            call.Write(false);
            call.Write(Vector3.Zero);
            call.WritePacked(NetObject.Invalid);
            NetClient.Connection!.Send(call, 4);
        }
    }

    public static void LayMines(int count, float metresAway = 0, ArtefactType kind = ArtefactType.TankMine)
    {
        for (var i = 0; i < count; i++)
        {
            var call = Call(0x664CFA3E);
            call.Write((int)kind);
            call.WritePacked((uint)NetworkUtil.Compress(60_000));
            call.WritePacked((uint)NetworkUtil.Compress(60_000));
            call.Write(Own.m_Instance.Position + Vector3.UnitX * metresAway);
            call.Write(Quaternion.Identity);
            NetClient.Connection!.Send(call, 4);
        }
    }

    /// <summary>Requests a gun stand whose armour, gun and sight are far too good.</summary>
    public static void PlaceGunStand()
    {
        var plain = ArtefactLibrary.DefinitionOf(ArtefactType.MgStand);
        var strong = plain with { armor = 60_000, firesPerSecond = 60_000, maxLaunchForce = 60_000, rangeView = 60_000 };
        NetClient.Connection!.Send(ArtefactLibrary.PrepareInstanceOwnerItenArtefact(
            strong, Own.m_PlayerIdentity!, Own.m_Instance.Position, Quaternion.Identity));
    }

    /// <summary>Places a barrel on the server, that many metres above a tank, and returns its net id.</summary>
    public static uint PlaceBarrel(string tank, float metresAway)
    {
        var place = Front.Tank(tank).m_Instance.Position + new Vector3(0, metresAway, 0);
        return SmallMatch.Spawn(Explosives.FireDrum, place).Require<NetObject>().NetId;
    }

    public static bool HasExploded(uint barrel) => NetObject.Find(barrel)!.Object.Require<Explosion>().exploded;

    /// <summary>Reports that this client's tank was hit by an explosive.</summary>
    public static void ClaimToTouch(uint explosive)
    {
        var claim = NetWriter.Message(KVOMsgType.MsgExplosion);
        claim.WritePacked(explosive);
        claim.WritePacked(Own.m_PlayerIdentity!.NetId);
        NetClient.Connection!.Send(claim);
    }

    /// <summary>On the server: places near a tank a unit that can be run over, and returns the unit's net id.</summary>
    public static uint PlaceSomebody(string tank, Vector3 away) =>
        SmallMatch.Spawn(Skirmish.Pedestrian, Front.Tank(tank).m_Instance.Position + away).Require<NetObject>().NetId;

    public static float Health(uint victim) => NetObject.Find(victim)!.Object.Require<HealthCustom>().currentHealth;

    public static Vector2 WhereIs(uint victim)
    {
        var place = NetObject.Find(victim)!.Object.Position;
        return new Vector2(place.X, place.Z);
    }

    /// <summary>Drives against the x axis for one frame, and reports a very hard hit.</summary>
    public static void ClaimToRunOver(uint victim, float speed)
    {
        Own.m_Instance.Position += new Vector3(-speed / 60, 0, 0);
        var claim = NetWriter.Message(KVOMsgType.MsgImpactDamage);
        claim.WritePacked(victim);
        claim.WritePacked(Own.m_PlayerIdentity!.NetId);
        foreach (var number in (float[])[0, 0, 10_000, 40])
            claim.Write(NetworkUtil.Compress(number));
        NetClient.Connection!.Send(claim, 4);
    }

    public static Vector3 PlaceOf(string name) => Front.Tank(name).m_Instance.Position;

    /// <summary>On the server: where the last pose that was accepted puts a tank. The tank itself may still be on its way.</summary>
    public static Vector3 AcceptedPlaceOf(string name) =>
        Front.Tank(name).m_Instance.Require<KvoNetworkTransform>().targetSyncPosition;

    /// <summary>
    /// Moves the tank as far as it drives in one frame at this speed, however high. To keep it moving, call this in each frame.
    /// </summary>
    public static void Race(Vector3 metresPerSecond) => Own.m_Instance.Position += metresPerSecond / 60;

    public static void Leap(Vector3 to) => Own.m_Instance.Position = to;

    /// <summary>Stops the honest part of the client from reporting the tank's poses.</summary>
    public static void FallSilent() =>
        Own.m_Instance.Require<KvoNetworkTransform>().transformSyncMode = TransformSyncMode.SyncNone;

    /// <summary>Reports a pose of the tank, wherever it is. The angles are in degrees.</summary>
    public static void Say(Vector3 place, Vector3 velocity = default, Vector3 turned = default)
    {
        var pose = NetWriter.Message(KVOMsgType.MsgLocalPlayerTransform);
        pose.WritePacked(Own.m_PlayerIdentity!.NetId);
        pose.Write(false);
        pose.Write(poses++);
        NetworkUtil.WriteCompressVector3(pose, place);
        NetworkUtil.WriteCompressVector3(pose, velocity);
        pose.Write(turned);
        NetClient.Connection!.Send(pose);
    }

    /// <summary>On the server: counts in <see cref="Checks"/> how many poses of a tank are checked from now on.</summary>
    public static void CountChecks(string name)
    {
        var sync = Front.Tank(name).m_Instance.Require<KvoNetworkTransform>();
        var check = sync.clientMoveCallback3D!;
        Checks = 0;
        sync.clientMoveCallback3D = (ref position, ref velocity, ref rotation) =>
        {
            Checks++;
            return check(ref position, ref velocity, ref rotation);
        };
    }

    /// <summary>Lifts or lowers the tank to a height. To keep it there against gravity, call this in each frame.</summary>
    public static void Rise(float to) => Own.m_Instance.Require<Body>().MoveTo(Own.m_Instance.Position with { Y = to });

    /// <summary>
    /// Builds a pier over free ground on this device, two metres high, from -10 to 17 metres along z. Only hulls without a turret
    /// get under it. It has a gap at -3.5 metres, which is shorter than a tank.
    /// </summary>
    public static void BuildPier()
    {
        foreach (var (from, to) in (ReadOnlySpan<(float, float)>)[(-10, -4), (-3, 17)])
        {
            new SceneObject("Pier") { Layer = GameLayers.Ground, Position = new Vector3(-27, 1.75f, (from + to) / 2) }
                .Add(new BoxCollider { Size = new Vector3(12, 0.5f, to - from) });
        }
    }

    /// <summary>
    /// Puts a tank somewhere on the server, as when it returns after its destruction. The server doesn't count this as a movement
    /// by the client.
    /// </summary>
    public static void Place(string name, Vector3 at)
    {
        var tank = Front.Tank(name).m_Instance;
        tank.Position = at;
        tank.Require<KvoNetworkTransform>().lastSyncTime = 0;
    }

    /// <summary>On the server: places a solid block on the ground, five metres wide and long.</summary>
    public static void PlaceBlock(Vector3 middle, float height, bool isLoose = false)
    {
        var layer = isLoose ? GameLayers.Destructible : GameLayers.Environment;
        var block = new SceneObject("Block") { Layer = layer, Position = middle with { Y = 0 } };
        var size = new Vector3(5, 2 * height, 5);
        block.Add(new BoxCollider { Size = size });
        if (!isLoose)
            NavigationMesh.Current.Add(NavigationShape.Box(block.Position, size));
    }

    /// <summary>On the server: places a railing across the z axis, as high as those of bridges.</summary>
    public static void PlaceRailing(Vector3 middle)
    {
        var railing = new SceneObject("Railing") { Layer = GameLayers.IgnoreRaycast, Position = middle with { Y = 0.45f } };
        var size = new Vector3(80, 0.9f, 0.25f);
        railing.Add(new BoxCollider { Size = size });
        NavigationMesh.Current.Add(NavigationShape.Box(railing.Position, size));
    }

    /// <summary>Fires at a place from a point that isn't the tank's gun.</summary>
    public static void FireFrom(Vector3 start, Vector3 at)
    {
        var call = Call(0x898F6A12);
        call.WritePacked((uint)NetworkUtil.Compress(60_000));
        call.Write(at - start);
        call.Write(start);
        call.Write(false);
        call.Write(Vector3.Zero);
        call.WritePacked(NetObject.Invalid);
        NetClient.Connection!.Send(call, 4);
    }

    /// <summary>Lets a tank return on the server at one place, and from there at once at the next.</summary>
    public static void Return(string name, Vector3 first, Vector3 then)
    {
        foreach (var place in (Vector3[])[first, then])
            Front.Tank(name).MoveToSpawnLocation(new SceneObject("Place") { Position = place });
    }

    /// <summary>Sends calls to the server that only servers may make.</summary>
    public static void CallAsServer(int calls)
    {
        for (var i = 0; i < calls; i++)
            NetClient.Connection!.Send(Call(0xC6203B91));
    }

    /// <summary>Gives a player another vehicle, on the server.</summary>
    public static void Exchange(string name, string vehicle) => Front.Tank(name).m_LandVehicle!.vehicleID = vehicle;

    /// <summary>Returns how many faults the server counts for a player's client.</summary>
    public static int Faults(string name) => Front.Tank(name).m_PlayerIdentity!.Net.Owner!.Faults;

    /// <summary>Takes a tank from its driver on the server, and puts it elsewhere.</summary>
    public static void Abduct(string name, Vector3 to)
    {
        var tank = Front.Tank(name).m_Instance;
        NetServer.SetOwner(tank, null);
        tank.Position = to;
    }

    public static void Babble(int messages)
    {
        for (var i = 0; i < messages; i++)
            NetClient.Connection!.Send(999);
    }

    /// <summary>Describes a tank as the server sees it.</summary>
    public static string Describe(string name)
    {
        var tank = Front.Tank(name);
        var gun = tank.m_Instance.Require<Shooting>();
        var armour = FormattableString.Invariant($"armour {tank.m_Health!.armor} +{tank.m_Health.addOnArmor:0.0}");
        var blast = FormattableString.Invariant($"blast +{gun.addOnExplosion:0.0}, reach +{gun.addMaxLaunchForce:0.0}");
        var rate = FormattableString.Invariant($"rate +{gun.addFiresPerSecond:0.0}");
        return $"{armour}, shield {tank.m_Health.shieldLevel}, {blast}, {rate}";
    }

    /// <summary>Returns how many shells of a tank the server has, and how far the farthest is from it.</summary>
    public static (int Shells, float Farthest) Shells(string name)
    {
        var tank = Front.Tank(name).m_Instance;
        var shells = ShellsOf(tank);
        return (shells.Count, shells.Select(shell => Vector3.Distance(shell.Position, tank.Position)).DefaultIfEmpty().Max());
    }

    /// <summary>Adds a tank's new shells on the server to those counted before, and returns the sum.</summary>
    public static int CountShells(string name)
    {
        seenShells.UnionWith(
            ShellsOf(Front.Tank(name).m_Instance).Select(static shell => shell.Object.Require<NetObject>().NetId));
        return seenShells.Count;
    }

    private static List<Trajectory> ShellsOf(SceneObject tank) =>
        Scenes.FindAll<Trajectory>().FindAll(shell => shell.Object.Require<Explosion>().owner == tank);

    /// <summary>Returns how many mines the server has, and the upgrade of the strongest.</summary>
    public static (int Count, float Strength) Mines()
    {
        var mines = Scenes.FindAll<MineActivation>();
        var blasts = mines.Select(static mine => mine.Object.Require<Explosion>());
        return (mines.Count, blasts.Select(static blast => blast.addOnRange + blast.addOnExplosion).DefaultIfEmpty().Max());
    }

    /// <summary>Returns the sum of the upgrades of armour, gun and sight of the only gun stand on the server.</summary>
    public static float GunStandStrength()
    {
        var stand = Scenes.FindAll<mg_stand>().Single().Object;
        var gun = stand.Require<Shooting>();
        return stand.Require<IHealth>().addOnArmor + gun.addMaxLaunchForce + gun.addFiresPerSecond
            + stand.GetAll<IRangeView>().Sum(static sight => sight.addOnRangeView);
    }

    private static NetWriter Call(uint id)
    {
        var call = NetWriter.Message(CallToServer);
        call.WritePacked(id);
        call.WritePacked(Own.m_PlayerIdentity!.NetId);
        return call;
    }
}
