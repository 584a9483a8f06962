using Ironvale.Engine.Multiplayer;

namespace Ironvale.Net;

/// <summary>
/// Each block, which is one message about the object's pose, has a number from 0 to 255 and a flag that changes whenever the
/// numbers begin anew. Receivers drop blocks that arrive too late.
/// </summary>
public sealed partial class KvoNetworkTransform
{
    private const double k_Silence = 0.5;

    private byte m_sendId;
    private bool m_sendFlag;
    private byte m_receivedId;

    // Game time of the last accepted block; negative infinity after a reset, when any number is accepted.
    private double m_receivedTime = double.NegativeInfinity;

    /// <summary>The connection from which the server last received a pose of this object.</summary>
    private NetConnection? m_lastSender;

    /// <summary>Begins the numbering anew. The next block is accepted whatever its number is.</summary>
    /// <param name="pSendRemote">
    /// On a client, whether the server is told to do the same. On the server, whether the clients are told.
    /// </param>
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
        // A host's own client shares this object with the server, and would send the message back.
        foreach (var connection in NetServer.Connections)
        {
            if (connection is { IsReady: true, IsLocal: false })
                connection.Send(message);
        }
    }

    [HandlesMessage(KVOMsgType.MsgResetPackageSecTransform, NetSender.Member, 5, OnClients = true)]
    public static void HandleResetPackageSec(NetMessage message)
    {
        var netId = message.Reader.ReadPacked();
        if (NetObject.Find(netId) is not { } one)
            message.Connection.Blame(
                $"HandleResetPackageSec got transform data for object {netId}, which does not exist.", NetLogLevel.Error);
        else if (one.Object.Get<KvoNetworkTransform>() is not { } sync)
            message.Connection.Blame("HandleTransform null target", NetLogLevel.Error);
        else if (!NetServer.IsActive)
            sync.FollowServer();
        else if (message.Connection == one.Owner || message.Connection == sync.m_lastSender)
            sync.resetPackageSec(pSendRemote: true);
        else
            message.Connection.Blame($"HandleResetPackageSec netId:{netId} is not for a valid player");
    }

    // A client with authority over the object continues its numbering, because the server accepts any number after a reset.
    private void FollowServer()
    {
        if (!HasAuthority)
            resetPackageSec(pSendRemote: false);
    }

    private void ResetCounters()
    {
        m_sendId = 0;
        m_sendFlag = false;
        m_receivedTime = double.NegativeInfinity;
    }

    private void WriteCounters(NetWriter writer)
    {
        if (m_sendId == 0)
            m_sendFlag = !m_sendFlag;
        writer.Write(m_sendFlag);
        writer.Write(m_sendId++);
    }

    // A number up to 128 behind the last one belongs to an old block. After k_Silence seconds without a block, any number is
    // accepted.
    private bool IsInOrder(byte id)
    {
        if (unchecked((byte)(id - m_receivedId)) >= 128 && !Clock.HasPassed(m_receivedTime, k_Silence))
            return false;
        m_receivedId = id;
        m_receivedTime = Clock.GameTime;
        return true;
    }
}
