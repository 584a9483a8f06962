using Ironvale.Combat.Damage;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Multiplayer;

namespace Ironvale.Combat.Scenery;

/// <summary>
/// Keeps fallen scenery the same on the server and all clients. Each of them lets objects fall with its own physics, so they end
/// in different places. The server sends where each object has come to rest, also to clients that join later. Clients correct
/// their objects while these are off the screen.
/// </summary>
public sealed class FallenScenery : NetComponent
{
    private const float k_Period = 0.5f;

    /// <summary>Metres beyond the edge of the screen at which no part of an object is visible.</summary>
    private const float k_Margin = 6;

    private readonly SyncedList<Rest> m_Told;
    private readonly Action<ushort, Vector3, Quaternion> m_Tell;

    // The resting objects, by their index in m_Things.
    private readonly Dictionary<int, Rest> m_Rests = [];

    // All objects that can fall, in the same order on the server and all clients.
    private List<ImpactedEfect> m_Things = [];

    public FallenScenery()
    {
        var format = new WireFormat<Rest>(
            static (writer, rest) =>
            {
                writer.Write(rest.Thing);
                writer.Write(rest.Position);
                writer.Write(rest.Rotation);
            },
            static reader => new Rest(reader.ReadUShort(), reader.ReadVector3(), reader.ReadQuaternion()));
        // The list is only for clients that join later; the others get a message about each object.
        m_Told = NewState().List(1, format, Learn);
        m_Tell = ToClients<Action<ushort, Vector3, Quaternion>>(0x5F3A91C4, Hear);
    }

    protected override void OnFirstFrame()
    {
        m_Things = Scenes.FindAll<ImpactedEfect>(includeInactive: true);
        Learn();
        foreach (var (thing, rest) in m_Rests)
        {
            if (thing < m_Things.Count)
                m_Things[thing].RestAt(rest.Position, rest.Rotation);
        }
        StartRoutine(Watch());
    }

    private void Hear(ushort thing, Vector3 position, Quaternion rotation) =>
        m_Rests[thing] = new Rest(thing, position, rotation);

    private void Learn()
    {
        foreach (var rest in m_Told.Items)
            m_Rests[rest.Thing] = rest;
    }

    private IEnumerator<Wait?> Watch()
    {
        var period = Wait.Seconds(k_Period);
        while (true)
        {
            yield return period;
            for (var i = 0; i < m_Things.Count; i++)
            {
                if (IsServer)
                    Tell(i, m_Things[i]);
                else
                    PutRight(i, m_Things[i]);
            }
        }
    }

    private void Tell(int number, ImpactedEfect thing)
    {
        if (!thing.HasComeToRest || (m_Rests.TryGetValue(number, out var last) && last.IsWhere(thing)))
            return;
        var rest = new Rest((ushort)number, thing.Position, thing.Rotation);
        m_Told.Items.Remove(last);
        m_Told.Items.Add(rest);
        m_Rests[number] = rest;
        m_Tell(rest.Thing, rest.Position, rest.Rotation);
    }

    private void PutRight(int number, ImpactedEfect thing)
    {
        var isFalling = !thing.IsUntouched && !thing.HasComeToRest;
        var hasFallen = m_Rests.TryGetValue(number, out var rest);
        if (isFalling || (hasFallen ? rest.IsWhere(thing) : thing.IsUntouched))
            return;
        if (IsSeen(thing.Position) || (hasFallen && IsSeen(rest.Position)))
        {
            // A visible object may still fall late, which looks natural. It must not stand up or move by itself.
            if (hasFallen && !ImpactedEfect.IsUpright(rest.Rotation) && ImpactedEfect.IsUpright(thing.Rotation))
                thing.Topple(Vector3.Normalize(Vector3.Transform(Vector3.UnitY, rest.Rotation) with { Y = 0 }));
        }
        else if (hasFallen)
            thing.RestAt(rest.Position, rest.Rotation);
        else
            thing.StandUp();
    }

    private static bool IsSeen(Vector3 place) => Camera.Main is { } camera && camera.Shows(place, k_Margin);

    private readonly record struct Rest(ushort Thing, Vector3 Position, Quaternion Rotation)
    {
        public bool IsWhere(ImpactedEfect thing) =>
            Vector3.Distance(Position, thing.Position) < 0.05f && Rotations.Angle(Rotation, thing.Rotation) < 3;
    }
}
