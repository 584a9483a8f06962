namespace Ironvale.Garage.Links;

/// <summary>Reads the parameters of links to items and vehicles.</summary>
public abstract class WebViewDispatcherBase : Component
{
    static WebViewDispatcherBase() => GameLoop.Resetting += static () => s_click = null;

    /// <summary>Called once with the item or vehicle of the next link that is clicked.</summary>
    public static Action<string>? s_click { get; set; }

    /// <param name="parameters">The item or vehicle, then parameters such as "filter=a;b".</param>
    /// <param name="name">The item or vehicle that the link leads to; it is always shown.</param>
    /// <returns>
    /// Filter: the ids of the items or vehicles to show; null for all. Forced: the ids of those to show even if the garage
    /// doesn't offer them.
    /// </returns>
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
