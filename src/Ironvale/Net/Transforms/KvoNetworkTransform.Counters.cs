using Ironvale.Engine.Multiplayer;

namespace Ironvale.Net;

/// <summary>
/// Blocks are numbered by a byte, which begins anew after 255, and a flag that changes whenever it does. Receivers drop what
/// comes too late.
/// </summary>
public sealed partial class KvoNetworkTransform
{
    private const double k_Silence = 0.5;

    private byte m_sendId;
    private bool m_sendFlag;
    private byte m_receivedId;

    // Game time of the last block that counted; long ago when the sender begins anew.
    private double m_receivedTime = double.NegativeInfinity;

    /// <summary>Whose poses the server has accepted last.</summary>
    private NetConnection? m_lastSender;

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

    // An owner goes on with its numbers: the server has begun anew with the first of them.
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

    // Up to half a circle behind the last one, a block is an old one. After a silence any block is news.
    private bool IsInOrder(byte id)
    {
        if (unchecked((byte)(id - m_receivedId)) >= 128 && !Clock.HasPassed(m_receivedTime, k_Silence))
            return false;
        m_receivedId = id;
        m_receivedTime = Clock.GameTime;
        return true;
    }
}
