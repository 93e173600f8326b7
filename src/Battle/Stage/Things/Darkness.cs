namespace Varno.Battle;

/// <summary>Lies over a room without light. Whoever fights stands before it and is seen, and each hero brings a light of his own for the ground.</summary>
public sealed class Darkness : Component
{
    private const float Reach = 2.7f;

    private readonly HashSet<VarnoCharacter> _here = [];
    private Bounds _room;

    protected override void OnStarted() => _room = SceneObject.Get<SpriteRenderer>()!.Bounds;

    protected override void OnFrame()
    {
        foreach (VarnoCharacter hero in Fight.Now.Players)
        {
            Vector3 at = hero.Transform.Position;
            bool isHere = at.X > _room.Min.X && at.X < _room.Max.X && at.Y > _room.Min.Y && at.Y < _room.Max.Y;
            if (isHere ? _here.Add(hero) : _here.Remove(hero)) Light(hero, isHere);
        }
    }

    /// <summary>A round place around him where darkness ends. Draughts blow it out, and lamps light it again.</summary>
    internal static void Light(VarnoCharacter hero, bool on)
    {
        SceneObject? old = hero.Transform.Find(nameof(SpriteMask))?.SceneObject;
        if (on == old is not null) return;
        if (old is not null)
        {
            Remove(old);
            return;
        }
        var light = new SceneObject(nameof(SpriteMask));
        light.Transform.SetParent(hero.Transform, false);
        light.Transform.Position = hero.AimPosition;
        light.Add<SpriteMask>().Radius = Reach;
    }
}
