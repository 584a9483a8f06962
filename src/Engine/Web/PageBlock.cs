namespace Ironvale.Engine.Web;

public enum PageBlockKind { Text, Title, Heading, Item, Line, Picture, Link, Button }

/// <summary>A part of a web page that is shown below the one before.</summary>
/// <param name="Kind">What it is.</param>
/// <param name="Text">Its text without markup. A picture has a description.</param>
/// <param name="Picture">The address of a picture; empty for other blocks.</param>
/// <param name="Element">The number with which <see cref="WebPage.Click"/> clicks it; 0 if it can't be clicked.</param>
public readonly record struct PageBlock(PageBlockKind Kind, string Text, string Picture = "", int Element = 0);
