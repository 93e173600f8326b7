using System.Text.Json.Serialization;

namespace Varno.Shared;

/// <summary>One step of a stage script.</summary>
public sealed class StageCtrlInsTruction
{
    /// <summary>The command, <see cref="STAGE_CTRL_EVENT"/>.</summary>
    public int tStageCtrl;
    public float fTime;
    /// <summary>Seconds after the step before.</summary>
    public float fWait;
    public float nParam1, nParam2;
    /// <summary>Texts, parted by commas.</summary>
    public string sMsg = "";
    /// <summary>Told when a fighter has done what was asked.</summary>
    [JsonIgnore] public Action? RemoveCB;
}
