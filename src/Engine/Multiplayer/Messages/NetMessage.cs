namespace Ironvale.Engine.Multiplayer;

/// <summary>A received message.</summary>
public readonly struct NetMessage
{
    private readonly NetConnection? connection;

    public NetMessage(short id, NetReader reader, NetConnection? connection = null, int channel = 0)
    {
        this.connection = connection;
        Id = id;
        Reader = reader;
        Channel = channel;
    }

    public short Id { get; }

    public int Channel { get; }

    /// <summary>A reader that begins at the first byte of the message's body.</summary>
    public NetReader Reader { get; }

    /// <summary>The connection from which the message came. Throws if the message came without one.</summary>
    public NetConnection Connection => connection ?? throw new InvalidOperationException($"Message {Id} came by no connection.");

    public T Read<T>() where T : INetBody, new()
    {
        var body = new T();
        body.Read(Reader);
        return body;
    }
}
