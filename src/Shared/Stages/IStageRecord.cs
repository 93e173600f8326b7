namespace Varno.Shared;

/// <summary>The settings of an object of a stage file, stored as its save text.</summary>
public interface IStageRecord
{
    static abstract StageObjType Type { get; }
}
