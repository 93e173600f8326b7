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
        if (lineMaterial is not { } sheet || index == lastIndex) return;
        lastIndex = index;
        lineRenderer.SharedMaterial = sheet;
        var size = new Vector2(1f / uvTieX, 1f / uvTieY);
        // Cells run to the right and then down, pictures upwards.
        sheet.SetOffset(MainTex, new(size.X * (index % uvTieX), 1 - size.Y - size.Y * (index / uvTieX)));
        sheet.SetScale(MainTex, size);
    }
}
