namespace Ironvale.Engine.UI;

/// <summary>How a text looks and where its lines may break.</summary>
/// <param name="Face">The weight.</param>
/// <param name="Size">Height of an em in canvas units; a line is a fifth taller.</param>
/// <param name="Align">Where the lines stand within the rectangle.</param>
/// <param name="Wrap">Long lines go on in the next one.</param>
/// <param name="Truncate">What doesn't fit the rectangle is left out and ends in "…".</param>
/// <param name="Tags">Whether colour and size tags are read or shown.</param>
internal readonly record struct TextStyle(FontFace Face, float Size, Align Align, bool Wrap, bool Truncate, bool Tags);
