namespace Ironvale.Engine.Multiplayer;

public static partial class NetServer
{
    /// <summary>
    /// Gives an object to one of a client's local players, and spawns it if necessary. The player's former object stays
    /// and is owned by the server.
    /// </summary>
    public static void SetPlayer(NetConnection connection, short playerId, SceneObject what)
    {
        var one = what.Require<NetObject>();
        if (connection.Player(playerId) is { } former)
        {
            if (former.Object == one)
                return;
            SetOwner(former.Object, null);
        }
        if (one.NetId == NetObject.None)
            Spawn(what, connection);
        else
            SetOwner(one, connection);
        var player = new NetPlayer(playerId, one);
        connection.Add(player);
        if (connection.IsLocal)
        {
            connection.Twin!.Add(player);
            one.StartAsPlayer(playerId);
            return;
        }
        SendPlayer(connection, player);
    }

    /// <summary>Makes a client the owner of an object, or the server if <paramref name="owner"/> is null.</summary>
    public static void SetOwner(SceneObject what, NetConnection? owner) => SetOwner(what.Require<NetObject>(), owner);

    /// <summary>Destroys the objects of a client's local players.</summary>
    public static void DestroyPlayers(NetConnection connection)
    {
        foreach (var player in connection.Players.ToArray())
        {
            if (player.IsValid)
                player.Object.Object.Destroy();
        }
    }

    private static void SetOwner(NetObject one, NetConnection? owner)
    {
        var former = one.Owner;
        if (former == owner)
            return;
        Release(one);
        SendOwnership(former, one, false);
        Give(one, owner);
        SendOwnership(owner, one, true);
        one.UpdateAuthority();
    }

    private static void Give(NetObject one, NetConnection? owner)
    {
        one.Owner = owner;
        owner?.Add(one);
        owner?.Twin?.Add(one);
    }

    private static void Release(NetObject one)
    {
        one.Owner?.Remove(one);
        one.Owner?.Twin?.Remove(one);
        one.Owner = null;
        one.LocalPlayerId = -1;
    }

    // A client that doesn't have the object yet is told after its spawn message.
    private static void SendOwnership(NetConnection? connection, NetObject one, bool owns)
    {
        if (connection is not { IsReady: true, IsLocal: false } || !one.IsShown)
            return;
        Writer.Rewind();
        Writer.BeginMessage(SystemMessage.Ownership);
        Writer.WritePacked(one.NetId);
        Writer.Write(owns);
        connection.Send(Writer);
    }

    private static void SendPlayer(NetConnection connection, NetPlayer player)
    {
        if (!connection.IsReady)
            return;
        Writer.Rewind();
        Writer.BeginMessage(SystemMessage.PlayerObject);
        Writer.WritePacked(player.Object.NetId);
        Writer.WritePacked(player.Id);
        connection.Send(Writer);
    }
}
