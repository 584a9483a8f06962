using Ironvale.Engine.Multiplayer;

namespace Ironvale.MasterServer.Core;

/// <summary>Makes the framework's things.</summary>
public sealed class SvmCreate
{
    /// <summary>One logger per name for the whole process.</summary>
    public Logger Logger(string name) => LogManager.GetLogger(name);

    /// <summary>The same logger; each call sets its level again.</summary>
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

    /// <summary>Reports success, or the answer's text as the error; the default stands for an answer without one.</summary>
    public ResponseCallback SuccessCallback(SuccessCallback callback, string unknownError) => (status, response) =>
    {
        if (status == ResponseStatus.Success)
            callback(true, null);
        else
            callback(false, response.AsString(unknownError));
    };
}
