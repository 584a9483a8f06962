namespace Ironvale.Engine.Platform;

/// <summary>
/// Thrown when a file in the folder "Content" is missing or invalid. The message names the file and, if possible, the entry and
/// the field.
/// </summary>
public sealed class ContentException(string message) : Exception(message);
