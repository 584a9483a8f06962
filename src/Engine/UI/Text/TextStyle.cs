namespace Ironvale.Engine.UI;

/// <summary>The look of a text, and how its lines are broken.</summary>
/// <param name="Face">The font.</param>
/// <param name="Size">The font size in canvas units. The height of a line is 1.2 times this size.</param>
/// <param name="Align">The position of the lines in the rectangle.</param>
/// <param name="Wrap">Whether lines that are too long are wrapped.</param>
/// <param name="Truncate">Whether text that doesn't fit is cut off and ends with "…".</param>
/// <param name="Tags">Whether tags for colour and size are interpreted.</param>
internal readonly record struct TextStyle(FontFace Face, float Size, Align Align, bool Wrap, bool Truncate, bool Tags);
