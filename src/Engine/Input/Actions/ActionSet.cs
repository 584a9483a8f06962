using System.Text;

namespace Ironvale.Engine.Input;

/// <summary>
/// Named actions with the keys and controls that move them. A subclass makes its actions in the constructor.
/// It follows the devices each frame until it is disposed.
/// </summary>
public abstract partial class ActionSet : IDisposable
{
    private static readonly List<ActionSet> Live = [];

    private readonly List<ButtonAction> actions = [];

    protected ActionSet() => Live.Add(this);

    /// <summary>The device it listens to; null means whichever was used last.</summary>
    public InputDevice? Device { get; set; }

    /// <summary>The one it hears now, which may be <see cref="InputDevice.None"/>.</summary>
    public InputDevice ActiveDevice => Device ?? InputDevices.Active;

    public void ResetBindings()
    {
        foreach (var action in actions)
            action.ResetBindings();
    }

    /// <summary>Swallows what is held now: no action counts until it is released and pressed again.</summary>
    public void ClearState()
    {
        foreach (var action in actions)
            action.Swallow();
    }

    /// <summary>All bindings, one line for each action: its name, "=", and its bindings with commas between.</summary>
    public string Save()
    {
        var text = new StringBuilder();
        foreach (var action in actions)
            text.Append(action.Name).Append('=').AppendJoin(',', action.Bindings).Append('\n');
        return text.ToString();
    }

    /// <summary>
    /// Takes over what <see cref="Save"/> wrote. Actions it doesn't name keep their bindings; unknown names are skipped.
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

    /// <summary>Gives the actions the keys among their defaults again, but for those that move another one now.</summary>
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
        // What listens to a set may dispose it or others.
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
