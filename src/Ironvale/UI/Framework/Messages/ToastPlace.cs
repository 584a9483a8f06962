namespace Ironvale.UI.Framework;

/// <summary>Marks the part of a menu over whose middle short messages stand, so that they cover none of its texts and buttons.</summary>
public sealed class ToastPlace : Component;
