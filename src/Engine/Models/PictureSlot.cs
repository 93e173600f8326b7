namespace Varno.Engine;

/// <summary>A node that shows one of several flat pictures, or none.</summary>
internal sealed class PictureSlot : Component
{
    [TemplateField] public SceneObject[] Pictures = [];

    /// <summary>The number of the picture that shows; -1 for none.</summary>
    public int Index { get; private set; }

    public void Show(int index)
    {
        Index = index;
        for (int i = 0; i < Pictures.Length; i++) Pictures[i].IsOn = i == index;
    }
}
