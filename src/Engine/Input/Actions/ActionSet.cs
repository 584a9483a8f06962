using System.Text;

namespace Ironvale.Engine.Input;

/// <summary>
/// Named actions with the keys and controls that trigger them. A subclass creates the actions in its constructor. The set
/// is updated in each frame until it is disposed of.
/// </summary>
public abstract partial class ActionSet : IDisposable
{
    private static readonly List<ActionSet> Live = [];

    private readonly List<ButtonAction> actions = [];

    protected ActionSet() => Live.Add(this);

    /// <summary>The device to use; null for the one that was used last.</summary>
    public InputDevice? Device { get; set; }

    /// <summary>The device that is used now. It may be <see cref="InputDevice.None"/>.</summary>
    public InputDevice ActiveDevice => Device ?? InputDevices.Active;

    public void ResetBindings()
    {
        foreach (var action in actions)
            action.ResetBindings();
    }

    /// <summary>Ignores all actions that are held now, until they are released and triggered again.</summary>
    public void ClearState()
    {
        foreach (var action in actions)
            action.Swallow();
    }

    /// <summary>All bindings as text. Each line has an action's name, "=", and its bindings, separated by commas.</summary>
    public string Save()
    {
        var text = new StringBuilder();
        foreach (var action in actions)
            text.Append(action.Name).Append('=').AppendJoin(',', action.Bindings).Append('\n');
        return text.ToString();
    }

    /// <summary>
    /// Sets the bindings from a text that <see cref="Save"/> returned. Actions that it doesn't contain keep their
    /// bindings; unknown names are ignored.
    /// </summary>
    public void Load(string saved)
    {
        foreach (var line in saved.Split('\n', StringSplitOptions.RemoveEmptyEntries))
        {
            var equals = line.IndexOf('=');
            if (equals < 0 || actions.Find(action => action.Name == line[..equals]) is not { } named)
                continue;
            named.ClearBindings();
            foreach (var text in line[(equals + 1)..].Split(',', StringSplitOptions.TrimEntries))
            {
                if (Binding.Parse(text) is { } binding)
                    named.Add(binding);
            }
        }
    }

    /// <summary>Adds the actions' default keys again, except keys that now belong to another action.</summary>
    public void RestoreKeys()
    {
        foreach (var action in actions)
        {
            foreach (var binding in action.Defaults)
            {
                if (binding.Key != Key.None && !actions.Exists(other => other.Bindings.Contains(binding)))
                    action.Add(binding);
            }
        }
    }

    public void Dispose()
    {
        Live.Remove(this);
        StopListening();
        ClearState();
        GC.SuppressFinalize(this);
    }

    protected ButtonAction AddButton(string name, params ReadOnlySpan<Binding> defaults)
    {
        var action = new ButtonAction(name, this);
        action.AddDefaults(defaults);
        actions.Add(action);
        return action;
    }

    internal static void UpdateAll()
    {
        // Action sets may be disposed of, and so removed from the list, during the loop. So it runs from the end.
        for (var i = Live.Count - 1; i >= 0; i--)
        {
            if (i < Live.Count)
                Guard.Call(Live[i], static set => set.Update());
        }
    }

    internal static void SwallowAll()
    {
        foreach (var set in Live)
            set.ClearState();
    }

    internal static void Reset() => Live.Clear();

    private void Update()
    {
        var choseBinding = HearBinding();
        foreach (var action in actions)
            action.Update(ActiveDevice);
        if (choseBinding)
            ClearState();
    }
}
