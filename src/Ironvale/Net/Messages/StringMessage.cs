/*
 * Carries one text as a message body, which Read takes back in the order Write put it.
 */
using Ironvale.Engine.Multiplayer;

namespace Ironvale.Net;

public sealed class StringMessage : INetBody
{
    /// <summary>
    /// Initialised so that the parameterless constructor doesn't leave null for Write.
    /// </summary>
    public string value = "";

    public StringMessage() { }

    public StringMessage(string value) => this.value = value;

    public void Write(NetWriter writer) => writer.Write(value);

    public void Read(NetReader reader) => value = reader.ReadText();
}
