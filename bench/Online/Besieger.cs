using System.Numerics;
using Ironvale.Combat.Vehicles;
using Ironvale.Engine.Maths;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Objects;
using Ironvale.Match;
using Ironvale.Net;
using Ironvale.Profile;
using Ironvale.Profile.Catalogue;

namespace Ironvale.Bench.Online;

/// <summary>
/// A changed client of <see cref="Walls"/>. It is a bare connection to the server that runs in the same process, since all that it
/// does is to report poses. It learns from the server how far its vehicle has come.
/// </summary>
internal sealed class Besieger
{
    /// <summary>
    /// Metres from the place behind the wall at which a vehicle is through. That place is at least one metre behind the wall's face,
    /// so a vehicle that is held there isn't through.
    /// </summary>
    public const float Near = 0.9f;

    private const string Vehicle = "armorcar";

    // The client reports a pose in each third frame, which is as often as honest clients do.
    private const int FramesPerPose = 3;

    // Frames inside something solid that count.
    private const int Inside = 10;

    private readonly ITransport line = NetSession.MakeTransport();
    private readonly NetWriter packet = new();
    private readonly SceneObject start = new("Start");
    private NetConnection? client;
    private TankManager? tank;
    private Wall? wall;
    private int link;
    private IntrusionWay way = Intrusions.All[0];
    private double since;
    private int frames;
    private int framesInside;
    private int faults;
    private bool isThrough;
    private byte number;

    public bool IsIdle => wall is null;

    private KvoNetworkTransform Sync => tank!.m_Instance.Require<KvoNetworkTransform>();

    /// <summary>Connects to the server if necessary. Returns whether the client has a living tank.</summary>
    public bool TryJoin()
    {
        while (line.TryReceive(out var next))
        {
            if (next.Kind == TransportEventKind.Closed)
                link = 0;
        }
        if (link != 0 && client is { IsConnected: true } && tank is { m_Instance: var one } && one.IsAlive() && tank.IsAlive)
            return true;
        if (link == 0)
        {
            link = line.Connect("127.0.0.1", NetServer.Port);
            client = null;
        }
        else if (client is not null)
            line.Disconnect(link);
        else if (NetServer.Connections.FirstOrDefault(static open => open.Players.Count == 0) is { } mine)
        {
            client = mine;
            GameManager.Instance!.CreatePlayerTank(
                0, client, new PlayerCard(new VehicleData(Vehicle), "Mallory", Color.White, UserId: $"id {client.Id}"),
                takesPart: true);
            tank = GameManager.s_Tanks.Find(tank => tank.m_PlayerIdentity!.Net.Owner == client);
        }
        return false;
    }

    public void Begin(Wall at, IntrusionWay how)
    {
        (wall, way) = (at, how);
        start.Position = at.Before;
        tank!.Reset(start);
        // Otherwise the server's copy of the vehicle takes no part in the match, and goes through walls.
        tank.m_LandVehicle!.Enable();
        since = Clock.GameTime;
        frames = framesInside = 0;
        faults = client!.Faults;
        isThrough = false;
    }

    /// <summary>Goes on with the attempt for one frame. Returns its result when it is over.</summary>
    public IntrusionResult? Try()
    {
        var seconds = Clock.GameTime - since;
        var now = Sync.lastSyncTime == 0 ? tank!.m_Instance.Position : Sync.targetSyncPosition;
        // The server's own copy of the vehicle, which shells hit, may be elsewhere than the last accepted pose.
        Vector3[] places = [now, tank!.m_Instance.Position];
        if (places.Any(static place => Wall.IsInside(place, radius: 0.3f, height: 1.3f)))
            framesInside++;
        var fastest = tank.m_LandVehicle!.speed * (1 + BestUpgrades.OfVehicles.addOnSpeed) * 1.2f;
        isThrough |= places.Any(place => Vector3.Distance(place, wall!.Behind) < Near)
            && wall!.WayAround > 5 + fastest * (1 + seconds);
        if (frames++ % FramesPerPose == 0 && seconds < way.SilentAfter)
            Report(way.Next(wall!, now, seconds), Intrusions.Way(wall!) * way.Speed);
        if (seconds < way.Longest)
            return null;
        var result = new IntrusionResult(
            wall!, way.Name,
            FormattableString.Invariant(
                $"{wall!.Name} from {wall.Before:0.0} to {wall.Behind:0.0}, came to {now:0.0}, its copy to {places[1]:0.0}"),
            isThrough, framesInside > Inside, client!.Faults > faults);
        wall = null;
        return result;
    }

    private void Report((Vector3 Place, Quaternion Turned) pose, Vector3 velocity)
    {
        var message = NetWriter.Message(KVOMsgType.MsgLocalPlayerTransform);
        message.WritePacked(tank!.m_PlayerIdentity!.NetId);
        message.Write(false);
        message.Write(number++);
        NetworkUtil.WriteCompressVector3(message, pose.Place);
        NetworkUtil.WriteCompressVector3(message, velocity);
        message.Write(Rotations.ToEuler(pose.Turned));
        message.EndMessage();
        packet.Rewind();
        packet.Write((byte)0);
        packet.WriteRaw(message.Written);
        line.Send(link, packet.Written);
    }
}
