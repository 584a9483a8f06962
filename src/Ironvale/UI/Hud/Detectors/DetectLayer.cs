namespace Ironvale.UI.Hud;

/// <summary>Whom a detector shows, by which sign.</summary>
/// <param name="m_Mask">Their layers.</param>
/// <param name="m_ImgDetectPrefab">An image.</param>
public sealed record DetectLayer(int m_Mask, Template m_ImgDetectPrefab);
