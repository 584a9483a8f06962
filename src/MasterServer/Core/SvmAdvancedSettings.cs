namespace Ironvale.MasterServer.Core;

/// <summary>What the framework is made of; an application that wants other parts sets them before the first use.</summary>
public sealed class SvmAdvancedSettings
{
    public SvmLogController Logging { get; } = new();
}
