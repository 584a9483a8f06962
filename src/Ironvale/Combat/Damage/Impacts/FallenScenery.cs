using Ironvale.Engine.Graphics;
using Ironvale.Engine.Multiplayer;

namespace Ironvale.Combat.Damage;

/// <summary>
/// Each peer lets scenery fall by itself as soon as it is run into, and no two quite alike. Here the server tells where things
/// have come to rest, so that in the end all players see the same, also those who come later. What is elsewhere on a player's
/// device is put right while he doesn't look.
/// </summary>
public sealed class FallenScenery : NetComponent
{
    private const float k_Period = 0.5f;

    /// <summary>Metres beyond the picture's edge at which nothing of a tree can be seen.</summary>
    private const float k_Margin = 6;

    private readonly SyncedList<Rest> m_Told;
    private readonly Action<ushort, Vector3, Quaternion> m_Tell;

    // By the number of the thing.
    private readonly Dictionary<int, Rest> m_Rests = [];

    // The same ones in the same order on all peers.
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
        // Only for those who come later: the others are told of each thing.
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
            // A thing that falls late surprises nobody. One that rose again, or moved by itself, would.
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
