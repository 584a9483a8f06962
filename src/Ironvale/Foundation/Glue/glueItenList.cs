namespace Ironvale.Foundation;

/// <summary>An object that a <see cref="glue"/> component moves along with the component's own object, the owner.</summary>
/// <param name="m_Transform">The attached object.</param>
/// <param name="m_Inverser">Whether the object is turned by 180 degrees about its y axis.</param>
/// <param name="m_CopyPosition">Whether the object stands exactly where its owner does.</param>
/// <param name="m_OffSetRotation">
/// The inverse of the rotation that the owner had when the object was attached; no rotation for an object that stands where its
/// owner does.
/// </param>
/// <param name="m_OffSetPosition">The offset from the owner at which the object was attached, along the world's axes.</param>
public readonly record struct glueItenList(
    SceneObject m_Transform, bool m_Inverser, bool m_CopyPosition, Quaternion m_OffSetRotation, Vector3 m_OffSetPosition);
