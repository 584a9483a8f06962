/*
 * Carries a single flag as a message body; Read replaces the flag with the one that Write sent.
 */
using Ironvale.Engine.Multiplayer;

namespace Ironvale.Net;

public sealed class BoolMessage : INetBody
{
    public bool value;

    public BoolMessage() { }

    public BoolMessage(bool value) => this.value = value;

    public void Write(NetWriter writer) => writer.Write(value);

    public void Read(NetReader reader) => value = reader.ReadBool();
}
