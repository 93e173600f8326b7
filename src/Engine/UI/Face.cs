namespace Varno.Engine;
public sealed class Face : Graphic { public ControlState State { get; set; } protected override void Build(QuadBuffer quads) { } }
