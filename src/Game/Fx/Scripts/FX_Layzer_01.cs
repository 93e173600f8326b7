namespace Varno.Game;

/// <summary>A line of light between two objects whose picture runs through the cells of a sheet.</summary>
public sealed class FX_Layzer_01 : Component
{
    private static readonly int MainTex = Shaders.Id("_MainTex");

    [TemplateField] public SceneObject lineStart = null!, lineEnd = null!;
    [TemplateField] public Material? lineMaterial;
    /// <summary>Columns and rows of the sheet, and cells a second.</summary>
    [TemplateField] public int uvTieX = 1, uvTieY = 1, timeSpeed = 10;

    private LineRenderer? lineRenderer;
    private int lastIndex = -1;

    protected override void OnFrame()
    {
        lineRenderer ??= SceneObject.Get<LineRenderer>();
        int index = (int)(GameTime.SinceSceneLoad * timeSpeed) % (uvTieX * uvTieY);
        if (lineRenderer is null) return;
        (lineRenderer[0], lineRenderer[1]) = (lineStart.Transform.LocalPosition, lineEnd.Transform.LocalPosition);
        if (index == lastIndex) return;
        lastIndex = index;
        if (lineMaterial is not null) lineRenderer.SharedMaterial = lineMaterial;
        lineRenderer.SharedMaterial.SetOffset(MainTex, CellAt(index));
    }

    /// <summary>Cells run to the right and then down, pictures upwards.</summary>
    internal Vector2 CellAt(int index)
    {
        var size = new Vector2(1f / uvTieX, 1f / uvTieY);
        return new(size.X * (index % uvTieX), 1 - size.Y - size.Y * (index / uvTieX));
    }
}
