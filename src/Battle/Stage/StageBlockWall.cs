namespace Varno.Battle;

/// <summary>A wall that may be open to one side.</summary>
public partial class StageBlockWall : Component
{
    /// <summary>0 stops everybody, -1 lets those through who go left, 1 those who go right.</summary>
    [TemplateField] public int SemiBlockMode;

    public bool isAllBlock() => SemiBlockMode == 0;
    public bool isBlockLeft() => SemiBlockMode == -1;
    public bool isBlockRight() => SemiBlockMode == 1;
}
