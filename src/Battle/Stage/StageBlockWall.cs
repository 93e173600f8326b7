namespace Varno.Battle;

/// <summary>A wall that may be open to one side.</summary>
public partial class StageBlockWall : StageSLBase
{
    /// <summary>0 stops everybody, -1 lets those through who go left, 1 those who go right.</summary>
    [TemplateField] public int SemiBlockMode;

    public bool isAllBlock() => SemiBlockMode == 0;
    public bool isBlockLeft() => SemiBlockMode == -1;
    public bool isBlockRight() => SemiBlockMode == 1;

    public override int GetTypeID() => (int)StageObjType.BLOCKWALL_OBJ;
    public override string GetTypeString() => nameof(StageObjType.BLOCKWALL_OBJ);
    public override string GetSaveString() => Later.Call<string>();
    public override void LoadByString(string sLoad) => Later.Call();
    public override void SyncNowStatus() => Later.Call();
    public override void OnSyncStageObj(string sIDKey, int nKey1, string smsg) => Later.Call();
}
