using Ironvale.Engine.Multiplayer;

namespace Ironvale.Engine.Tests.Multiplayer;

internal static class Broadcast
{
    /// <summary>Sends a message from this server to every client that has loaded its scene, the host's own included.</summary>
    public static void Send(NetWriter message, int channel = 0)
    {
        message.EndMessage();
        foreach (var connection in NetServer.Connections)
        {
            if (connection.IsReady)
                connection.Send(message, channel);
        }
    }
}
