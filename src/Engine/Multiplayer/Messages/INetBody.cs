namespace Ironvale.Engine.Multiplayer;

/// <summary>The content of a message.</summary>
public interface INetBody
{
    void Write(NetWriter writer);

    void Read(NetReader reader);
}
