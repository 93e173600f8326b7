using System.Text.Json.Serialization;

namespace Varno.Shared;

/// <summary>Objects of a stage that are switched on and off together, and the part of the stage that they lie in.</summary>
public sealed class StageGroupData
{
    [JsonConverter(typeof(FloatConverter))] public float fClipMinx;
    [JsonConverter(typeof(FloatConverter))] public float fClipMaxx;
    public List<StageObjData> Datas = [];
}
