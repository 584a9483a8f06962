using System.Runtime.CompilerServices;
using Ironvale.Engine.Multiplayer;

namespace Ironvale.Net;

/// <summary>
/// Guards operations that only a server or only a client may run: <c>if (!Only.OnServer()) return;</c>. On the wrong side a
/// warning names the operation.
/// </summary>
public static class Only
{
    public static bool OnServer([CallerMemberName] string operation = "") =>
        NetServer.IsActive || Warn($"[Server] function '{operation}' called on client");

    public static bool OnClient([CallerMemberName] string operation = "") =>
        NetClient.IsActive || Warn($"[Client] function '{operation}' called on server");

    private static bool Warn(string text)
    {
        NetLog.Warning(text);
        return false;
    }
}
