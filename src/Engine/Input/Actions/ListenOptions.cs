namespace Ironvale.Engine.Input;

/// <summary>What may become of a control that the player presses while an action listens for a new binding.</summary>
public sealed class ListenOptions
{
    /// <summary>Whether devices of unknown layout are heard.</summary>
    public bool IncludeUnknownDevices { get; set; }

    /// <summary>The oldest bindings of the action make room for a new one; 0 means no limit.</summary>
    public int MaxBindings { get; set; }

    /// <summary>Whether a control that moves another action of the set leaves that one; otherwise it is rejected.</summary>
    public bool MoveDuplicates { get; set; }

    /// <summary>
    /// Asked first. After a false the binding is not made, and the action goes on listening unless it was stopped.
    /// </summary>
    public Func<ButtonAction, Binding, bool>? Found { get; set; }

    public Action<ButtonAction, Binding>? Added { get; set; }

    /// <summary>The control moves another action already.</summary>
    public Action<ButtonAction, Binding>? Rejected { get; set; }
}
