namespace Ironvale.Engine.Multiplayer;

public abstract partial class NetComponent
{
    private readonly List<SyncState> states = [];

    /// <summary>
    /// Describes, in a constructor, the synchronised fields of one class. A derived class describes its own, which
    /// follow those of its base:
    /// <code>
    /// var state = NewState();
    /// health = state.Field(1, Wire.Float, OnHealthChanged);
    /// isDead = state.Field(2, Wire.Bool);
    /// </code>
    /// </summary>
    protected SyncState NewState()
    {
        var state = new SyncState(this, startsWithZero: false);
        states.Add(state);
        return state;
    }

    /// <summary>
    /// The same for a class that leaves out the state of its base classes and begins each update with a packed 0.
    /// </summary>
    protected SyncState NewStateAfterZero()
    {
        states.Clear();
        var state = new SyncState(this, startsWithZero: true);
        states.Add(state);
        return state;
    }
}
