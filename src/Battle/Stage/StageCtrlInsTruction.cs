namespace Varno.Battle;

/// <summary>One step of a stage script.</summary>
public partial class StageCtrlInsTruction
{
    public int tStageCtrl;
    public float fTime, fWait, nParam1, nParam2;
    public string sMsg = "";
    public Action? RemoveCB;
}
