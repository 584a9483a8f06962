namespace Ironvale.UI.Framework;

/// <summary>Marks the part of a menu over whose middle short messages stand, where they cover no texts and buttons.</summary>
public sealed class ToastPlace : Component;
