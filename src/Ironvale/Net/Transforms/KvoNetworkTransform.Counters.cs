using Ironvale.Engine.Multiplayer;

namespace Ironvale.Net;

/// <summary>
/// Blocks are numbered by a byte, and a flag that changes whenever the numbers begin anew. Receivers drop what comes too late.
/// </summary>
public sealed partial class KvoNetworkTransform
{
    private byte sendId;
    private bool sendFlag;
    private byte receivedId;
    private bool receivedFlag;

    /// <summary>Whose poses the server has accepted last.</summary>
    private NetConnection? lastSender;

    /// <summary>Begins the numbering anew, which any next block continues.</summary>
    /// <param name="pSendRemote">Whether the server, or on the server the other clients, shall do the same.</param>
    public void resetPackageSec(bool pSendRemote)
    {
        ResetCounters();
        if (!pSendRemote)
            return;
        var message = NetWriter.Message(KVOMsgType.MsgResetPackageSecTransform);
        message.WritePacked(NetId);
        if (!NetServer.IsActive)
        {
            NetClient.ReadyConnection?.Send(message);
            return;
        }
        // A host's own client shares this object, and would send it round again.
        foreach (var connection in NetServer.Connections)
        {
            if (connection is { IsReady: true, IsLocal: false })
                connection.Send(message);
        }
    }

    [HandlesMessage(KVOMsgType.MsgResetPackageSecTransform, OnClients = true)]
    public static void HandleResetPackageSec(NetMessage message)
    {
        var netId = message.Reader.ReadPacked();
        if (NetObject.Find(netId) is not { } one)
            NetLog.Error($"HandleResetPackageSec got transform data for object {netId}, which does not exist.");
        else if (one.Object.Get<KvoNetworkTransform>() is not { } sync)
            NetLog.Error("HandleTransform null target");
        else if (!NetServer.IsActive)
            sync.FollowServer();
        else if (message.Connection == one.Owner || message.Connection == sync.lastSender)
            sync.resetPackageSec(pSendRemote: true);
        else
            NetLog.Warning($"HandleResetPackageSec netId:{netId} is not for a valid player");
    }

    // An owner goes on with its numbers: the server has begun anew with the first of them.
    private void FollowServer()
    {
        if (!HasAuthority)
            resetPackageSec(pSendRemote: false);
    }

    private void ResetCounters()
    {
        sendId = receivedId = 0;
        sendFlag = receivedFlag = false;
    }

    private void WriteCounters(NetWriter writer)
    {
        if (sendId == 0)
            sendFlag = !sendFlag;
        writer.Write(sendFlag);
        writer.Write(sendId++);
    }

    private bool IsInOrder(bool flag, byte id)
    {
        if (flag == receivedFlag && id < receivedId)
            return false;
        receivedFlag = flag;
        receivedId = id;
        return true;
    }
}
