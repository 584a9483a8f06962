using Ironvale.Engine.Multiplayer;

namespace Ironvale.Engine.Tests.Multiplayer;

/// <summary>A client that is connected to the server and sends it arbitrary packets.</summary>
internal static class Stranger
{
    private static ITransport? line;
    private static int link;

    public static void Connect()
    {
        line = NetSession.MakeTransport();
        link = line.Connect("localhost", 7777);
    }

    public static void Send(byte[] packet, int count)
    {
        for (var i = 0; i < count; i++)
            line!.Send(link, packet);
    }
}
