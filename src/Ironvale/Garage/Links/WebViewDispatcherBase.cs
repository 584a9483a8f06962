namespace Ironvale.Garage.Links;

/// <summary>Reads what links say besides the name of an item or a vehicle.</summary>
public abstract class WebViewDispatcherBase : Component
{
    static WebViewDispatcherBase() => GameLoop.Resetting += static () => s_click = null;

    /// <summary>Hears once where a link leads.</summary>
    public static Action<string>? s_click { get; set; }

    /// <param name="parameters">The link's.</param>
    /// <param name="name">What it names; that is always shown.</param>
    /// <returns>The only things to show, or null for all, and those to show although they aren't offered.</returns>
    public static (string[]? Filter, string[] Forced) extractParans(string[] parameters, string name)
    {
        string[]? filter = null;
        string[]? forced = null;
        foreach (var parameter in parameters.Skip(1))
        {
            var parts = parameter.Split('=');
            var list = parts.Length > 1 ? parts[1].Split(';', StringSplitOptions.RemoveEmptyEntries) : [];
            if (parts[0] == "filter")
                filter = addItem(name, list);
            else if (parts[0] == "enable")
                forced = addItem(name, list);
        }
        return (filter, forced ?? addItem(name, filter));
    }

    public static string[] addItem(string name, string[]? list) =>
        list is null or [] ? [name] : list.Contains(name) ? list : [.. list, name];

    protected static void TellClick(string name)
    {
        var told = s_click;
        s_click = null;
        told?.Invoke(name);
    }
}
