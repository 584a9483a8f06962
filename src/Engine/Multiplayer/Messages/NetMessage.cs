namespace Ironvale.Engine.Multiplayer;

/// <summary>A message that has arrived.</summary>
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

    /// <summary>Stands at the first byte of the body.</summary>
    public NetReader Reader { get; }

    /// <summary>Whose message it is. Messages that came by another way than a match's network have none.</summary>
    public NetConnection Connection => connection ?? throw new InvalidOperationException($"Message {Id} came by no connection.");

    public T Read<T>() where T : INetBody, new()
    {
        var body = new T();
        body.Read(Reader);
        return body;
    }
}
