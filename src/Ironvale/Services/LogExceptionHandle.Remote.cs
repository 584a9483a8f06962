using Ironvale.Engine.Multiplayer;
using Ironvale.Net;

namespace Ironvale.Services;

public sealed partial class LogExceptionHandle
{
    /// <summary>
    /// The beginning of log lines that were received from the match's server or from one of its clients. Only the sender reports
    /// them to analytics.
    /// </summary>
    private const string k_remote = "REMOTE -> ";

    private const int k_channel = 2;
    private const int k_longest = 1300;

    // The most bytes of a line: the longest text and what stands before it, in the alphabet that needs the most bytes.
    private const int k_mostBytes = 4200;

    private static string s_uncaughtExceptionStackTrace = "";

    static LogExceptionHandle() => GameLoop.Resetting += static () => s_uncaughtExceptionStackTrace = "";

    /// <summary>
    /// Writes a text into other logs of the match: from a server into those of all clients, from a client into that of the
    /// server. Outside a match the text waits for the next one. Long texts are cut off. A fixed name that nothing uses.
    /// </summary>
    public static void RemoteDebug(string plog)
    {
        if (s_uncaughtExceptionStackTrace.Length == 0 && plog.Length <= k_longest && NetSession.IsActive)
        {
            Send(plog);
            return;
        }
        if (s_uncaughtExceptionStackTrace.Length < k_longest)
            s_uncaughtExceptionStackTrace += plog + Environment.NewLine;
        TrySendMenssage();
    }

    /// <summary>Sends the waiting texts if there is a match now.</summary>
    public static void TrySendMenssage()
    {
        if (s_uncaughtExceptionStackTrace.Length == 0 || !NetSession.IsActive)
            return;
        var text = s_uncaughtExceptionStackTrace;
        s_uncaughtExceptionStackTrace = "";
        Send(text.Length < k_longest - 2 ? text : text[..(k_longest - 3)] + "...");
    }

    [HandlesMessage(KVOMsgType.MsgRemoteLog, NetSender.Member, k_mostBytes + 2, LongestText = k_mostBytes, OnClients = true)]
    public static void OnLogMessage(NetMessage message) =>
        message.Connection.Blame(k_remote + message.Reader.ReadText(), NetLogLevel.Error);

    private static void Send(string text)
    {
        if (NetServer.Connections.Count == 0)
        {
            if (NetClient.ReadyConnection is { } server)
                server.Send(Line($"ConnID  {server.Id}", text), k_channel);
            return;
        }
        var line = Line($"ConnID {NetServer.HostId}", text);
        foreach (var connection in NetServer.Connections)
        {
            if (!connection.IsLocal)
                connection.Send(line, k_channel);
        }
    }

    private static NetWriter Line(string from, string text)
    {
        var time = TimeSpan.FromSeconds(Math.Floor(Clock.GameTime));
        var message = NetWriter.Message(KVOMsgType.MsgRemoteLog);
        message.Write($"[{Math.Floor(time.TotalHours):00}:{time.Minutes:00}:{time.Seconds:00}] {from} - {text}");
        return message;
    }
}
