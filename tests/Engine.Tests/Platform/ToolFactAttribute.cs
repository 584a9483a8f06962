using System.Runtime.InteropServices;

namespace Ironvale.Engine.Tests.Platform;

/// <summary>
/// A test that needs programs or libraries which only some machines have, such as a virtual display. On other machines it
/// is skipped.
/// </summary>
public sealed class ToolFactAttribute : FactAttribute
{
    public ToolFactAttribute(params string[] tools)
    {
        if (tools.FirstOrDefault(static tool => !IsInstalled(tool)) is { } missing)
            Skip = $"It needs {missing}.";
    }

    public static bool IsInstalled(string tool) =>
        tool.Contains(".so") ? NativeLibrary.TryLoad(tool, out _)
        : (Environment.GetEnvironmentVariable("PATH") ?? "")
            .Split(Path.PathSeparator)
            .Any(folder => File.Exists(Path.Combine(folder, tool)));
}
