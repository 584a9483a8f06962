using Ironvale.Engine.Multiplayer;

namespace Ironvale.MasterServer.Core;

/// <summary>Creates loggers, sockets and messages.</summary>
public sealed class SvmCreate
{
    /// <summary>Returns the logger with this name. There is only one for each name.</summary>
    public Logger Logger(string name) => LogManager.GetLogger(name);

    /// <summary>Returns the logger with this name, and sets its level.</summary>
    public Logger Logger(string name, LogLevel level)
    {
        var logger = LogManager.GetLogger(name);
        logger.Level = level;
        return logger;
    }

    public IServerSocket ServerSocket() => Svm.Advanced.ServerSocketFactory();

    public IMessage Message(short opCode) => MessageHelper.Create(opCode);

    public IMessage Message(short opCode, byte[] data) => MessageHelper.Create(opCode, data);

    public IMessage Message(short opCode, string text) => MessageHelper.Create(opCode, text);

    public IMessage Message(short opCode, int number) => MessageHelper.Create(opCode, number);

    public IMessage Message(short opCode, ISerializablePacket packet) => MessageHelper.Create(opCode, packet);

    public IMessage Message(short opCode, INetBody body) => MessageHelper.Create(opCode, body);

    /// <summary>
    /// Creates a callback for a response. It reports success, or the response's text as the error;
    /// <paramref name="unknownError"/> is used if there is no text.
    /// </summary>
    public ResponseCallback SuccessCallback(SuccessCallback callback, string unknownError) => (status, response) =>
    {
        if (status == ResponseStatus.Success)
            callback(true, null);
        else
            callback(false, response.AsString(unknownError));
    };
}
