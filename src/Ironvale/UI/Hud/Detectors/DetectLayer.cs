namespace Ironvale.UI.Hud;

/// <summary>One kind of object on a detector (a display of the objects around the player), and its icon.</summary>
/// <param name="m_Mask">The layers of these objects.</param>
/// <param name="m_ImgDetectPrefab">The template of the icon; it has an image.</param>
public sealed record DetectLayer(int m_Mask, Template m_ImgDetectPrefab);
