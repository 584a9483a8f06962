namespace Ironvale.Engine.Input;

/// <summary>Settings for when the player assigns a key or control to an action by pressing it.</summary>
public sealed class ListenOptions
{
    /// <summary>Whether devices of unknown layout can be used.</summary>
    public bool IncludeUnknownDevices { get; set; }

    /// <summary>
    /// The largest number of bindings of an action. The oldest ones are removed for new ones. 0 means no limit.
    /// </summary>
    public int MaxBindings { get; set; }

    /// <summary>
    /// Whether a control that belongs to another action of the set is taken from it. If false, the control is rejected.
    /// </summary>
    public bool MoveDuplicates { get; set; }

    /// <summary>
    /// Called before a binding is made. If it returns false, the binding isn't made and the action goes on listening.
    /// </summary>
    public Func<ButtonAction, Binding, bool>? Found { get; set; }

    public Action<ButtonAction, Binding>? Added { get; set; }

    /// <summary>Called when the control was rejected because it belongs to another action.</summary>
    public Action<ButtonAction, Binding>? Rejected { get; set; }
}
