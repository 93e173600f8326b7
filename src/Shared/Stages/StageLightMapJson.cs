namespace Varno.Shared;

/// <summary>The light maps of a stage, by the names of their pictures.</summary>
public sealed class StageLightMapJson
{
    public List<string> Datas = [];
}
