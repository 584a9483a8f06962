namespace Ironvale.Engine.Multiplayer;

/// <summary>
/// Writes and reads the message that creates an object on the clients. It contains the object's template or path in the scene,
/// its position, and the state of each component, preceded by the state's length.
/// </summary>
public sealed partial class NetObject
{
    private static readonly NetReader StateReader = new([]) { LongestText = SystemMessage.LongestText };

    /// <summary>Writes the message. Returns false, and logs an error, if it can't be written.</summary>
    internal bool TryWriteSpawn(NetWriter writer)
    {
        try
        {
            writer.Rewind();
            writer.BeginMessage(SystemMessage.Spawned);
            writer.WritePacked(NetId);
            writer.Write(ScenePath);
            writer.Write(AssetId);
            writer.Write(Object.Position);
            writer.Write(Object.Rotation);
            writer.Write(Age);
            foreach (var component in components)
                WriteState(writer, component);
            writer.EndMessage();
            return true;
        }
        catch (Exception e)
        {
            Log.Exception(e, $"Clients don't get to see {this}");
            return false;
        }
    }

    /// <summary>
    /// Marks the object as sent to the clients, and sends the remote calls that its components made while they started.
    /// </summary>
    internal void MarkShown()
    {
        IsShown = true;
        foreach (var component in components)
            component.ClearDirty();
        foreach (var (message, channel, to) in held ?? [])
        {
            var writer = new NetWriter();
            writer.WriteRaw(message);
            NetServer.SendCall(writer, channel, this, to);
        }
    }

    /// <summary>
    /// Stores the initial state from a spawn message. The callbacks for changed values are called only if the object had already
    /// started, before a reconnection.
    /// </summary>
    internal void ReadInitialState(NetReader reader)
    {
        foreach (var component in components)
        {
            var state = reader.ReadSegment(reader.ReadUShort());
            if (state.Count == 0)
                continue;
            StateReader.Open(state);
            component.ReadState(StateReader, initial: true);
        }
    }

    // If a component throws, it is sent without a state, and the others aren't affected.
    private static void WriteState(NetWriter writer, NetComponent component)
    {
        try
        {
            writer.WriteBlock(component, static (w, c) => c.WriteState(w, initial: true));
        }
        catch (Exception e)
        {
            Log.Exception(e, $"state of {component}");
            writer.Write((ushort)0);
        }
    }
}
