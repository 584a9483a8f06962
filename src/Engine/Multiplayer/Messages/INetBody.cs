namespace Ironvale.Engine.Multiplayer;

/// <summary>The content of a message, which can write and read itself.</summary>
public interface INetBody
{
    void Write(NetWriter writer);

    void Read(NetReader reader);
}
