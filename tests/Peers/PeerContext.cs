using System.Reflection;
using System.Runtime.Loader;

namespace Ironvale.Peers;

/// <summary>
/// Loads another copy of the program's assemblies, including this library. Each copy has static fields of its own, so that one
/// test can run several games. All copies share the libraries of .NET, SQLite and the test framework.
/// </summary>
internal sealed class PeerContext : AssemblyLoadContext
{
    private static readonly string[] Shared = ["System.", "Microsoft.", "SQLite", "xunit", "testhost", "netstandard"];

    private static readonly Dictionary<string, string?> Paths = [];

    public static bool IsShared(Assembly assembly) => PathOf(assembly.GetName().Name!) is null;

    protected override Assembly? Load(AssemblyName name) => PathOf(name.Name!) is { } path ? LoadFromAssemblyPath(path) : null;

    private static string? PathOf(string name)
    {
        if (Paths.TryGetValue(name, out var known))
            return known;
        var path = Path.Combine(AppContext.BaseDirectory, $"{name}.dll");
        var isShared = Shared.Any(start => name.StartsWith(start, StringComparison.Ordinal)) || !File.Exists(path);
        return Paths[name] = isShared ? null : path;
    }
}
