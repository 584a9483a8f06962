namespace Ironvale.Engine.Platform;

/// <summary>An authored file is missing or wrong. The message names the file, the entry and the field.</summary>
public sealed class ContentException(string message) : Exception(message);
