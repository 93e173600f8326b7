namespace Varno.Battle;

/// <summary>Switches the things of a stage on while the camera, a fighter or a running cart is near them.</summary>
internal sealed class StageGroups
{
    /// <summary>Things that lie in one part of the stage.</summary>
    public sealed class Group(float from, float to)
    {
        public readonly float From = from, To = to;
        public readonly List<SceneObject> Things = [];
        public bool IsOn;

        internal void Switch(bool on)
        {
            if (IsOn == on) return;
            IsOn = on;
            foreach (SceneObject thing in Things)
                if (EngineObject.Exists(thing)) thing.IsOn = on;
        }
    }

    private readonly List<Group> _groups = [];
    private readonly List<float> _places = [];

    /// <summary>How near is near.</summary>
    public float Width { get; set; } = 25;
    /// <summary>What is never switched off.</summary>
    public Group Always { get; } = new(0, 0) { IsOn = true };

    public Group Add(float from, float to)
    {
        var group = new Group(from, to);
        _groups.Add(group);
        return group;
    }

    /// <summary>Every frame, with the camera's place.</summary>
    public void Follow(float camera)
    {
        Fight fight = Fight.Now;
        _places.Clear();
        _places.Add(camera);
        foreach (VarnoCharacter hero in fight.Players) _places.Add(hero.Transform.Position.X);
        foreach (StageUpdate.EnemyCtrlID foe in fight.Foes)
            if (EngineObject.Exists(foe.mEnemy)) _places.Add(foe.mEnemy!.Transform.Position.X);
        foreach (StageObjBase other in fight.Others) _places.Add(other.Transform.Position.X);
        foreach (EventPointBase point in fight.Events)
            if (point is MapObjEvent { Thing: Cart { Drives: true } }) _places.Add(point.Transform.Position.X);
        foreach (Group group in _groups) group.Switch(IsNear(group));
    }

    /// <summary>Whoever appears somewhere needs its ground at once, not in the next frame.</summary>
    public void Wake(float place)
    {
        foreach (Group group in _groups)
            if (group.From < place + Width && place - Width < group.To) group.Switch(true);
    }

    private bool IsNear(Group group)
    {
        foreach (float place in _places)
            if (group.From < place + Width && place - Width < group.To) return true;
        return false;
    }
}
