namespace Varno.Shared;

/// <summary>The base of every table record: one property per column, named exactly as the column.</summary>
public abstract class TemTableBase;
