namespace Varno.Content.Bosses;
