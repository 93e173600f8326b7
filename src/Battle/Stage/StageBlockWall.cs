namespace Varno.Battle;

/// <summary>A wall that may be open to one side.</summary>
public partial class StageBlockWall : StageSLBase
{
    /// <summary>0 stops everybody, -1 lets those through who go left, 1 those who go right.</summary>
    [TemplateField] public int SemiBlockMode;

    public override StageObjType Kind => StageObjType.BLOCKWALL_OBJ;
    public override bool IsNeedClip() => false;

    public bool isBlockLeft() => SemiBlockMode == -1;
    public bool isBlockRight() => SemiBlockMode == 1;

    /// <summary>Nothing about it changes.</summary>
    public override void Pass(StateText state) { }

    public override void LoadByString(string sLoad)
    {
        StageBlockWallData data = StageText.Load<StageBlockWallData>(sLoad);
        SetBox(data.B2DX, data.B2DY, data.B2DW, data.B2DH).IsTrigger = false;
        (SceneObject.Layer, SemiBlockMode) = (data.nLayer, data.nSemiBlockMode);
    }
}
