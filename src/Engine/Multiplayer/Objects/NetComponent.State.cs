namespace Ironvale.Engine.Multiplayer;

public abstract partial class NetComponent
{
    private readonly List<SyncState> states = [];

    /// <summary>
    /// Declares the synchronised fields of a class. It is called in the constructor. A derived class declares its own
    /// fields, which follow those of its base class:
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
    /// Declares the fields of a class that doesn't send the fields of its base classes. Each update begins with a 0, which stands
    /// for the base classes' fields: none of them has changed.
    /// </summary>
    protected SyncState NewStateAfterZero()
    {
        states.Clear();
        var state = new SyncState(this, startsWithZero: true);
        states.Add(state);
        return state;
    }
}
