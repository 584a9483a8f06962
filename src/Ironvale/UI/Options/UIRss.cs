namespace Ironvale.UI.Options;

/// <summary>The news.</summary>
public sealed class UIRss : Component;
