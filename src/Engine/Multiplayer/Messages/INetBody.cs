namespace Ironvale.Engine.Multiplayer;

/// <summary>Something that can be sent and knows how it is written and read.</summary>
public interface INetBody
{
    void Write(NetWriter writer);

    void Read(NetReader reader);
}
