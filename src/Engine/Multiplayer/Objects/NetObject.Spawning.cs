namespace Ironvale.Engine.Multiplayer;

/// <summary>The spawn message: what to make, where, and the state of each component behind its length.</summary>
public sealed partial class NetObject
{
    private static readonly NetReader StateReader = new([]);

    /// <summary>
    /// Writes the message that shows this object to a client. False, with a line in the log, if it can't be written.
    /// </summary>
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

    /// <summary>Lets other messages about the object follow its spawn message, first those that its start hooks sent.</summary>
    internal void MarkShown()
    {
        IsShown = true;
        foreach (var component in components)
            component.ClearDirty();
        var waiting = held;
        held = null;
        foreach (var (message, channel, to) in waiting ?? [])
        {
            var writer = new NetWriter();
            writer.WriteRaw(message);
            NetServer.SendCall(writer, channel, this, to);
        }
    }

    /// <summary>
    /// Stores the initial state that follows in a spawn message: without change hooks, unless the object has started before.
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

    // A component that fails leaves an empty state: the others must not suffer.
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
