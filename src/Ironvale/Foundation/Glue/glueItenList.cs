namespace Ironvale.Foundation;

/// <summary>An object that follows a <see cref="glue"/>.</summary>
/// <param name="m_Transform">The object.</param>
/// <param name="m_Inverser">Whether it faces the other way.</param>
/// <param name="m_CopyPosition">Whether it stands where its owner does.</param>
/// <param name="m_OffSetRotation">Undoes the rotation that its owner had when it was attached.</param>
/// <param name="m_OffSetPosition">Its distance then, along the world's axes.</param>
public readonly record struct glueItenList(
    SceneObject m_Transform, bool m_Inverser, bool m_CopyPosition, Quaternion m_OffSetRotation, Vector3 m_OffSetPosition);
